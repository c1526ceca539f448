#pragma once

#include <vector>

#include "core/messaging/binding.h"
#include "player/area_definitions.h"

namespace quintara::player {

// One step of the player's way through the world.
struct MapProgressVO {
    int areaIndex = 0;
    const AreaDefinition* area = nullptr;
    int stageIndex = 0;
    const StageDefinition* stage = nullptr;
    int stagePoints = 0;
    int victoryPoints = 0;
};

// Tells where areas, stages and map slots lie in the world, and where the player stands. A search for a definition
// gives null when there is none.
class MapProgressService : public core::IService {
public:
    std::vector<const AreaDefinition*> GetAreas() const;
    const AreaDefinition* GetAreaDefinition(int areaId) const;
    const StageDefinition* GetStageDefinition(int areaId, int stageId) const;
    int GetAreaIndex(int areaId) const;                           // from 1; an unknown area comes after the last
    int GetStageNumber(int areaId, int stageId) const;            // from 1; -1 when the area has no such stage
    int GetAreaIdOfMapSlot(const MapSlotDefinition& slot) const;  // -1 when no stage has it

    int GetCurrentAreaId() const;
    int GetCurrentStageId() const;
    int GetCurrentStagePoints() const;
    int GetCurrentAreaIndex() const { return GetAreaIndex(GetCurrentAreaId()); }
    const AreaDefinition* GetCurrentArea() const { return GetAreaDefinition(GetCurrentAreaId()); }
    const StageDefinition* GetCurrentStage() const;

    bool IsAreaUnlocked(int areaId) const;
    bool HasUnlockedArea(int areaId) const { return IsAreaUnlocked(areaId); }

    // What lies in another area is never in the future.
    bool IsFutureStage(int currentAreaId, int currentStageId, int targetStageId) const;
    bool IsFutureSlot(int currentAreaId, int currentStageId, int targetSlotId) const;

    static bool HasPassedStage(const MapProgressVO& progress, int plainProgressScore, bool hasCompletedStage);
};

}
