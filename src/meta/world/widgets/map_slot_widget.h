#pragma once

#include <memory>

#include "meta/world/widgets/slot_reward_widgets.h"
#include "player/area_definitions.h"

namespace quintara::meta {

class ISlotRewardWidgetFactory : public virtual engine::Living {
public:
    // Returns a new, initialized widget for this type of reward, or null if there is none.
    virtual SlotRewardWidget* InstantiateWidget(const player::MapReward& reward, engine::SceneObject& parent) = 0;
};

// A place on the map where rewards appear. The slot itself is only visible while it is empty and can receive a quest; a
// SlotRewardWidget shows its reward.
class MapSlotWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MapSlotWidget>& d);

    void SetSlotDefinition(const player::MapSlotDefinition* value) { slotDefinition = value; }
    void SetSlotRewardWidgetFactory(ISlotRewardWidgetFactory* value) { widgetFactory = value; }
    const player::MapSlotDefinition* SlotDefinition() const { return slotDefinition; }
    int SlotId() const { return slotDefinition ? slotDefinition->Id() : -1; }

    void SetSlotData(std::shared_ptr<player::MapSlot> slotData);  // null: shows nothing
    const std::shared_ptr<player::MapSlot>& Slot() const { return slot; }
    SlotRewardWidget* RewardWidget() const { return rewardWidget.Get(); }  // or null
    void ClearSlot() { SetSlotData(nullptr); }
    void Clear() { ClearSlot(); }  // called before the widget returns to its pool

    void Spawn();    // plays the animation of a new reward or empty slot
    void Collect();  // plays the animation of a collected reward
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
    bool isCollected = false;  // the collect animation of `rewardWidget` has been played
    engine::Ref<ISlotRewardWidgetFactory> widgetFactory;
};

}
