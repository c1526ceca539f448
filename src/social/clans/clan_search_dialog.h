/*
 * Declares the clan search in three layers: inputs that produce a `ClanFilter`, a list that turns
 * clans into cells, and a dialog that connects the two. A click travels upwards, from the button
 * of a cell to the callback that the list installed, and on to `OnClanClicked`, where the dialog
 * listens. Neither the cells nor the list decide what a click leads to.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "engine/ui/input/input_field.h"
#include "player/shared/clan.h"
#include "toolbox/layout/cell_renderer.h"
#include "ui/dialogs/adialog.h"
#include "ui/lists/dynamic_list.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {
class ExpandButton;
class LabelButton;
class MultiOptionToggleWidget;
class NumberToggleWidget;
}
namespace quintara::ui {
class BaseButton;
class ToggleWidget;
}

namespace quintara::social {

class ClanIconWidget;
class ClanRegionSelectorWidget;

// Draws one clan as a list cell and reports clicks on it through a single callback, which the
// owning list sets and takes away again.
class ClanCellRenderer : public toolbox::DynamicCellRenderer<player::Clan> {
public:
    static void Describe(engine::Description<ClanCellRenderer>& d);
    void SetClickCallback(engine::Callback<const player::Clan&> callback) { clickCallback = std::move(callback); }

protected:
    void InitializeWidget() override;
    void OnDataUpdated() override;

private:
    engine::Ref<ClanIconWidget> iconWidget;
    engine::Ref<ui::LocalizedTextComponent> nameTxt, memberCountTxt, scoreTxt;
    engine::Ref<engine::Button> button;
    engine::Callback<const player::Clan&> clickCallback;
};

// The best clans come first.
class ClanListWidget : public ui::DynamicListWidget<std::shared_ptr<player::Clan>, ClanCellRenderer> {
public:
    static void Describe(engine::Description<ClanListWidget>& d);
    void SetClans(std::vector<std::shared_ptr<player::Clan>> clans);

    // Raised with the clan of the clicked cell. The reference is only lent for the call, so a
    // listener that needs the clan later should remember its tag.
    engine::CallbackList<const player::Clan&> OnClanClicked;

protected:
    void OnRendererCreated(ClanCellRenderer& renderer) override {
        renderer.SetClickCallback(engine::Bind(this, [this](const player::Clan& clan) { OnClanClicked(clan); }));
    }
    // Cuts the link to this list, because the callback captures it and a released renderer should
    // no longer report here.
    void OnRendererReleased(ClanCellRenderer& renderer) override { renderer.SetClickCallback(nullptr); }

private:
    engine::Ref<engine::SceneObject> emptyVisuals;  // shown when no clan was found
};

// The inputs for a `ClanFilter`. The advanced ones can be folded away.
class ClanFilterWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ClanFilterWidget>& d);

    player::ClanFilter GetFilter() const;
    void ResetFilter();
    void Collapse();
    // Hands out the submit event of the name field itself, so listeners are attached directly to
    // the input.
    engine::Event<std::string>& OnNameEntered() const { return nameInputField->OnSubmit; }

protected:
    void InitializeWidget() override;

private:
    void OnNameChanged(const std::string& name);
    void OnExpanded(bool isExpanded);

    engine::Ref<engine::InputField> nameInputField;
    engine::Ref<ui::BaseButton> nameInputClearButton, regionSelectButton;
    engine::Ref<meta::ExpandButton> expandButton;
    engine::Ref<ClanRegionSelectorWidget> regionSelector;
    // Each one moves the other when they would cross, so that the minimum stays at or below the
    // maximum.
    engine::Ref<meta::NumberToggleWidget> minMemberToggle, maxMemberToggle;
    engine::Ref<meta::MultiOptionToggleWidget> scoreToggle;
    engine::Ref<ui::ToggleWidget> joinableToggle;
    engine::Ref<engine::Animator> animator;  // with the bool "Visible"; starts in "Hidden"
    bool hasUsedAdvanvedFilter = false;      // since the last reset
};

class ClanSearchDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ClanSearchDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnBecomeForeground() override;

private:
    void OnSearch();

    engine::Ref<ClanFilterWidget> filterWidget;
    engine::Ref<meta::LabelButton> searchButton;
    engine::Ref<ClanListWidget> clanListWidget;
    engine::Ref<ui::LocalizedTextComponent> emptyTxt;  // the message in an empty list
};

}
