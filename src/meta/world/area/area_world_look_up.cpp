/*
 * Walks the world's maps once, in the constructor, and keeps id tables for areas, stages and
 * slots, plus two lists of ids in the order of the walk. Later queries read only these, so they
 * don't see maps that the world gains afterwards.
 */
#include "meta/world/area/area_world_look_up.h"

#include "core/collections/list_tools.h"
#include "meta/world/area/area_world.h"

namespace quintara::meta {

template<class T> static void AddOnce(std::map<int, engine::Ref<T>>& table, int id, const engine::Ref<T>& element) {
    // emplace leaves the first element in place, so a repeated id shows only in its result.
    if (table.emplace(id, element).second) return;
    throw engine::DataError(engine::Format("The world has two of {0} with the id {1}", engine::SimpleName<T>(), id));
}

AreaWorldLookUp::AreaWorldLookUp(const AreaWorld& world) {
    for (const auto& map : world.Maps()) {
        AddOnce(areas, map->Area().Id(), map);
        areaIndexLookUp.push_back(map->Area().Id());
        for (const auto& stage : map->Stages()) {
            AddOnce(stages, stage->stageId, stage);
            // The list runs on from map to map: if the first map has 3 stages, the first stage of
            // the second gets index 3.
            stageIndexLookUp.push_back(stage->stageId);
        }
        for (const auto& slot : map->Slots()) AddOnce(slots, slot->slotId, slot);
    }
}

MapBossComponent* AreaWorldLookUp::GetBoss(int areaId) const {
    const AreaMap* const map = GetArea(areaId);
    return map ? map->Boss() : nullptr;
}

int AreaWorldLookUp::GetAreaIndex(int areaId) const { return core::GetIndex(areaIndexLookUp, areaId); }
int AreaWorldLookUp::GetStageIndex(int stageId) const { return core::GetIndex(stageIndexLookUp, stageId); }

}
