#pragma once

#include <memory>

#include "meta/world/widgets/slot_reward_widgets.h"
#include "player/area_definitions.h"

namespace quintara::meta {

class ISlotRewardWidgetFactory : public virtual engine::Living {
public:
    // A new, initialized widget for this kind of reward; null when there is none.
    virtual SlotRewardWidget* InstantiateWidget(const player::MapReward& reward, engine::SceneObject& parent) = 0;
};

// A place on the map where rewards appear. It is "visible" while it is empty and waits for a quest; a reward in it is
// shown by a widget of the reward's kind.
class MapSlotWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MapSlotWidget>& d);

    void SetSlotDefinition(const player::MapSlotDefinition* value) { slotDefinition = value; }
    void SetSlotRewardWidgetFactory(ISlotRewardWidgetFactory* value) { widgetFactory = value; }
    const player::MapSlotDefinition* SlotDefinition() const { return slotDefinition; }
    int SlotId() const { return slotDefinition ? slotDefinition->Id() : -1; }

    void SetSlotData(std::shared_ptr<player::MapSlot> slotData);  // null: nothing is shown
    const std::shared_ptr<player::MapSlot>& Slot() const { return slot; }
    SlotRewardWidget* RewardWidget() const { return rewardWidget.Get(); }  // or null
    void ClearSlot() { SetSlotData(nullptr); }
    void Clear() { ClearSlot(); }  // for its next use

    void Spawn();    // plays the arrival of what it holds
    void Collect();  // plays the going of its reward
    void Hide() { SetVisible(false, true); }
    void SetVisible(bool isVisible, bool instant);
    bool ShouldBeVisible() const;
    void SetRewardVisibility(bool visible);

private:
    void SetSlotReward(const std::shared_ptr<player::MapReward>& reward);
    void ReleaseRewardWidget();

    engine::Ref<engine::SceneObject> rewardWidgetContainer;
    engine::Ref<engine::Animator> animator;

    const player::MapSlotDefinition* slotDefinition = nullptr;
    std::shared_ptr<player::MapSlot> slot;
    engine::Ref<SlotRewardWidget> rewardWidget;
    bool isCollected = false;  // what rewardWidget shows
    engine::Ref<ISlotRewardWidgetFactory> widgetFactory;
};

}
