#pragma once

#include <map>
#include <vector>

#include "meta/world/area/area_map.h"

namespace quintara::meta {

// Finds the parts of a world by the ids of their definitions. An unknown id gives null, or the index -1.
class AreaWorldLookUp {
public:
    explicit AreaWorldLookUp(const AreaWorld& world);  // throws a DataError for a duplicate id

    AreaMap* GetArea(int areaId) const { return GetElementyById(areas, areaId); }
    MapStageComponent* GetStage(int stageId) const { return GetElementyById(stages, stageId); }
    MapSlotComponent* GetSlot(int slotId) const { return GetElementyById(slots, slotId); }
    MapBossComponent* GetBoss(int areaId) const;

    // Indices count from the bottom of the world, those of stages across all areas.
    int GetAreaIndex(int areaId) const;
    int GetStageIndex(int stageId) const;

private:
    template<class T> using Table = std::map<int, engine::Ref<T>>;

    template<class T> static T* GetElementyById(const Table<T>& table, int id) {
        const auto found = table.find(id);
        return found == table.end() ? nullptr : found->second.Get();
    }

    Table<AreaMap> areas;
    Table<MapStageComponent> stages;
    Table<MapSlotComponent> slots;
    std::vector<int> areaIndexLookUp, stageIndexLookUp;
};

}
