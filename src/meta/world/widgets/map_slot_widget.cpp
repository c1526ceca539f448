/*
 * Switches a map slot between its own empty look and a child widget for its active reward.
 * SetSlotData decides between them and reuses the child where it can; Spawn and Collect then play
 * animations on what it has set up. The widget factory must be set before a slot with a reward
 * arrives.
 */
#include "meta/world/widgets/map_slot_widget.h"

#include "core/logging/log_manager.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

void MapSlotWidget::Describe(engine::Description<MapSlotWidget>& d) {
    d.Base<AWidget>().Fields<&MapSlotWidget::rewardWidgetContainer, &MapSlotWidget::animator>();
}

void MapSlotWidget::SetSlotData(std::shared_ptr<player::MapSlot> slotData) {
    slot = std::move(slotData);
    // The null check is needed because ShouldBeVisible looks only at the definition when there is
    // no slot, and could return true.
    SetVisible(slot && ShouldBeVisible(), true);
    if (slot && slot->HasActiveMapReward())
        SetSlotReward(slot->activeMapReward);
    else
        ReleaseRewardWidget();
}

bool MapSlotWidget::ShouldBeVisible() const {
    if (slot && slot->HasActiveMapReward()) return false;
    return slotDefinition && slotDefinition->acceptMatchQuests;
}

void MapSlotWidget::SetVisible(bool isVisible, bool instant) {
    animator->SetBool("IsVisible", isVisible);
    if (instant) animator->Play(isVisible ? "Visible" : "Hidden");
    animator->Advance(0);
}

void MapSlotWidget::SetSlotReward(const std::shared_ptr<player::MapReward>& reward) {
    const player::EConditionType type = reward->rewardDefinition->conditionType;
    // After its collect animation a reward widget is empty and can't show another reward.
    const bool isNew = !rewardWidget || rewardWidget->RewardConditionType() != type || isCollected;
    // A widget of the same type that hasn't been collected is kept. It gets forceUpdate false
    // below, so it can tell an update from a first display.
    if (isNew) {
        ReleaseRewardWidget();
        rewardWidget = widgetFactory->InstantiateWidget(*reward, *rewardWidgetContainer);
    }
    if (!rewardWidget) {
        return core::Logger<MapSlotWidget>().LogError("Reward Widget could not be instantiated for reward type: {0}",
                                                      type);
    }
    rewardWidget->SetReward(reward, isNew);
}

void MapSlotWidget::ReleaseRewardWidget() {
    if (rewardWidget) engine::Destroy(&rewardWidget->Object());
    rewardWidget = nullptr;
    isCollected = false;
}

void MapSlotWidget::Spawn() {
    if (!slot) return;
    SetVisible(ShouldBeVisible(), false);
    if (rewardWidget) rewardWidget->Spawn();
}

void MapSlotWidget::Collect() {
    if (!rewardWidget) return;
    isCollected = true;
    // The empty look returns while the reward is being collected. ShouldBeVisible can't decide
    // this, since it is false as long as the slot holds its reward.
    SetVisible(true, false);
    rewardWidget->Collect();
}

void MapSlotWidget::SetRewardVisibility(bool visible) {
    rewardWidgetContainer->SetActive(visible);
    if (visible && rewardWidget && slot->HasActiveMapReward()) rewardWidget->SetReward(slot->activeMapReward, true);
}

}
