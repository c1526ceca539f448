/*
 * Chooses the content of a slot widget, looking at the player's snapshot first and at the area's
 * definitions second. A snapshot with a reward leads to the player's own slot, and one without a
 * reward to an empty temporary slot. Without a snapshot, a slot that is still ahead gets a locked
 * preview of its reward, and otherwise the widget is cleared. The widget must already have its
 * slot definition.
 */
#include "meta/world/area/area_map_slot_updater.h"

#include "app/context/find_by_id.h"
#include "meta/world/area/area_world.h"
#include "meta/world/widgets/map_slot_widget.h"
#include "player/game_state.h"

namespace quintara::meta {

using player::MapSlot;

static std::shared_ptr<MapSlot> MakeFutureSlot(const player::MapSlotDefinition& definition, int areaId) {
    const auto slot = std::make_shared<MapSlot>(MapSlot{"futureSlot", &definition, areaId});
    // The slot owns the reward, while the reward points back without owning, so the two do not
    // keep each other alive.
    slot->activeMapReward = std::make_shared<player::MapReward>(
        player::MapReward{.owner = slot.get(), .rewardDefinition = definition.unlockReward, .isLocked = true});
    return slot;
}

void AreaMapSlotUpdater::UpdateSlot(const player::AreaWorldState& worldState, MapSlotWidget& slotWidget) const {
    const player::MapSlotDefinition& definition = *slotWidget.SlotDefinition();
    const player::MapSlotSnapshot* const snapshot = worldState.GetSlotSnapshot(definition.Id());
    if (snapshot && snapshot->reward)
        slotWidget.SetSlotData(player::LocalUser().GetMapSlot(definition.Id()));
    else if (snapshot)
        slotWidget.SetSlotData(std::make_shared<MapSlot>(MapSlot{"temp", &definition, worldState.areaId}));
    else if (IsFutureMapSlot(worldState.areaId, worldState.stageId, definition))
        slotWidget.SetSlotData(MakeFutureSlot(definition, map->Area().Id()));
    else
        slotWidget.ClearSlot();
}

// Areas and stages are compared by their index in the look-up, not by id. If the player is at
// stage index 4, a slot listed by stages 3 and 6 is not a future slot, because stage 3 is reached;
// one listed by stage 6 alone is. Areas before the player's never have future slots.
bool AreaMapSlotUpdater::IsFutureMapSlot(int areaId, int stageId, const player::MapSlotDefinition& slot) const {
    const AreaWorldLookUp& lookUp = map->World().LookUp();
    if (!slot.unlockReward || lookUp.GetAreaIndex(areaId) > lookUp.GetAreaIndex(map->Area().Id())) return false;
    return std::ranges::none_of(map->Area().stages, [&](const player::StageDefinition* stage) {
        const bool isReached = lookUp.GetStageIndex(stage->Id()) <= lookUp.GetStageIndex(stageId);
        return isReached && app::FindById(stage->mapSlots, slot.Id());
    });
}

}
