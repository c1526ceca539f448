#pragma once

#include "meta/world/area/area_map.h"
#include "player/shared/profile_snapshot.h"

namespace quintara::meta {

// Decides what the slots of a map show: the player's reward, an empty slot, the locked reward of a stage that is still
// ahead, or nothing.
class AreaMapSlotUpdater {
public:
    explicit AreaMapSlotUpdater(const AreaMap& map) : map(&map) {}

    void UpdateSlot(const player::AreaWorldState& worldState, MapSlotWidget& slotWidget) const;
    // Whether the slot belongs to a stage that a player in this area and stage has not reached yet.
    bool IsFutureMapSlot(int areaId, int stageId, const player::MapSlotDefinition& slot) const;

private:
    engine::Ref<const AreaMap> map;
};

}
