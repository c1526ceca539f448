/*
 * Shows player statistics as a list of cells and routes what the player does in a cell to the
 * list. A cell knows its owner only through IDelegate: the list registers itself when a renderer
 * is created and takes itself out when the renderer is released. The entries are raw pointers, so
 * the list shows and collects the very objects of the profile and not copies.
 */
#pragma once

#include <map>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "player/shared/player_stat.h"
#include "toolbox/layout/cell_renderer.h"
#include "toolbox/views/progress_bar.h"
#include "ui/lists/dynamic_list.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

class TextTooltipWidget;

class PlayerStatCell : public toolbox::DynamicCellRenderer<player::PlayerStat> {
public:
    // All positions are in world coordinates.
    class IDelegate {
    public:
        virtual ~IDelegate() = default;
        virtual void OnShowTooltip(player::PlayerStat& stat, engine::Vector2 position) = 0;
        virtual void OnCollect(player::PlayerStat& stat, engine::Vector2 position) = 0;
    };

    static void Describe(engine::Description<PlayerStatCell>& d);
    // Null is a legal value: the list passes it when it releases the cell.
    void SetDelegate(IDelegate* value) { delegate = value; }

protected:
    void InitializeWidget() override;
    void OnDataUpdated() override;

private:
    void OnCollectTapped();
    void OnInfoTapped();

    engine::Ref<ui::LocalizedTextComponent> nameTxt, descriptionTxt, progressTxt, rewardAmount;
    engine::Ref<toolbox::ProgressBar> progressBar;
    std::vector<engine::Ref<engine::SceneObject>> levelShards;  // one per milestone, each in its empty frame
    engine::Ref<ui::BaseButton> collectButton, tooltipInfoButton;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Transform> rewardDropAnchor;
    engine::Ref<engine::Image> icon;
    std::map<player::EPlayerStatTypes, engine::Sprite> icons;
    engine::Ref<IDelegate> delegate;
};

// A list of achievements, where the local player collects the rewards. The caller of SetEntries must keep the profile
// that owns the entries alive.
class PlayerStatListWidget : public ui::DynamicListWidget<player::PlayerStat*, PlayerStatCell>,
                             public PlayerStatCell::IDelegate {
public:
    static void Describe(engine::Description<PlayerStatListWidget>& d);

    void SetEntries(std::vector<player::PlayerStat*> entries) override;
    // Finds the entry by its type and not by its index, so a type saved by
    // AchievementsTabPanel::SerializeState can still be used after the list was filled anew.
    void Focus(player::EPlayerStatTypes type, const ui::ScrollParams& params);

    void OnShowTooltip(player::PlayerStat& stat, engine::Vector2 position) override;
    void OnCollect(player::PlayerStat& stat, engine::Vector2 position) override;

protected:
    void OnRendererCreated(PlayerStatCell& cell) override { cell.SetDelegate(this); }
    // Cuts the link back to this list, so that a released cell keeps no pointer to it.
    void OnRendererReleased(PlayerStatCell& cell) override { cell.SetDelegate(nullptr); }

private:
    void OnCollectReward(player::PlayerStat& stat, engine::Vector2 position);
    void OnCollectSettled();

    engine::Ref<TextTooltipWidget> tooltip;
    // A count and not a flag, because requests can overlap: two requests and one answer leave 1.
    int openCollectCount = 0;  // requests without an answer
};

}
