/*
 * Presents a reward as a single page. The continue overlay stays hidden until the items view
 * reports that it is done. SetReward has to come before ShowRewards, which reads the items from
 * the stored reward.
 */
#include "meta/rewards/reward_list_widget.h"

#include "meta/rewards/granted_items_view.h"
#include "meta/widgets/continue_overlay.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

void RewardListWidget::Describe(engine::Description<RewardListWidget>& d) {
    d.Base<RewardWidget>().Fields<&RewardListWidget::itemsView, &RewardListWidget::continueOverlay>();
}

void RewardListWidget::ShowRewards() {
    SetPresentationState(ERewardPresentationStates::Currency);
    ui::Hide(*continueOverlay, true);
    itemsView->Show(reward->rewards, engine::Bind(this, [this] { ui::Show(*continueOverlay, false); }));
}

void RewardListWidget::Step() { itemsView->IsRevealing() ? itemsView->RevealAll() : Finish(); }

}
