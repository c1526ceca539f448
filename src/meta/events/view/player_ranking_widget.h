/*
 * Declares a clickable ranking list: the data of a row, the cell that shows it, the factory that
 * chooses a cell by rank, and the list widget. Rows are shared as pointers to const, so cells can
 * read but not change them. A click hands the row's data to the callback of the widget, which
 * needs to be set before.
 */
#pragma once

#include <memory>
#include <string>

#include "ui/lists/dynamic_list.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

// The cell shows name, score and rank; the tag is not shown but reaches the click callback with
// the rest.
struct RankData {
    std::string tag, name;
    int score = 0;
    int rank = 0;  // from 1; 0: not ranked
    bool isLocalPlayer = false;
};

class PlayerRankingCellRenderer : public toolbox::DynamicCellRenderer<const RankData> {
public:
    using ClickCallback = engine::Callback<const RankData&>;

    static void Describe(engine::Description<PlayerRankingCellRenderer>& d);
    void SetClickCallback(ClickCallback callback) { clickCallback = std::move(callback); }

protected:
    void InitializeWidget() override;
    void OnDataApplied(const RankData& data) override;

private:
    engine::Ref<ui::LocalizedTextComponent> nameTxt, rankTxt, scoreTxt;  // the last two are null in an unranked cell
    engine::Ref<engine::SceneObject> localPlayerVisuals;                 // null in an unranked cell
    // Optional: without it the cell takes no clicks.
    engine::Ref<ui::BaseButton> clickArea;
    ClickCallback clickCallback;
};

// The first three places have their own cells. All others alternate between two cells.
class RankingCellFactory : public toolbox::ConditionalCellFactory<const RankData> {
public:
    static void Describe(engine::Description<RankingCellFactory>& d);

protected:
    void OnCreated() override;

private:
    engine::Ref<toolbox::DynamicCellRenderer<>> firstPlace, secondPlace, thirdPlace, odd, unranked;
};

class PlayerRankingWidget : public ui::DynamicListWidget<std::shared_ptr<const RankData>, PlayerRankingCellRenderer> {
public:
    static void Describe(engine::Description<PlayerRankingWidget>& d);
    void SetClickCallback(PlayerRankingCellRenderer::ClickCallback callback) { clickCallback = std::move(callback); }

protected:
    void OnRendererCreated(PlayerRankingCellRenderer& renderer) override;

private:
    // The cells call this instead of holding the widget's callback, so a callback that is set
    // later also serves existing cells.
    void OnClicked(const RankData& data) { clickCallback(data); }

    PlayerRankingCellRenderer::ClickCallback clickCallback;
};

}
