#pragma once

#include <vector>

#include "core/messaging/binding.h"
#include "player/area_definitions.h"

namespace quintara::player {

// A position on the player's way through the world.
struct MapProgressVO {
    int areaIndex = 0;
    const AreaDefinition* area = nullptr;
    int stageIndex = 0;
    const StageDefinition* stage = nullptr;
    int stagePoints = 0;
    int victoryPoints = 0;
};

// Finds the positions of areas, stages and map slots in the world, and the current position of the player. Getters that
// return a pointer return null if there is no such definition.
class MapProgressService : public core::IService {
public:
    std::vector<const AreaDefinition*> GetAreas() const;
    const AreaDefinition* GetAreaDefinition(int areaId) const;
    const StageDefinition* GetStageDefinition(int areaId, int stageId) const;
    int GetAreaIndex(int areaId) const;  // starts with 1; an unknown area gets the number after the last one
    int GetStageNumber(int areaId, int stageId) const;            // starts with 1; -1 if the area has no such stage
    int GetAreaIdOfMapSlot(const MapSlotDefinition& slot) const;  // -1 if no stage has this slot

    int GetCurrentAreaId() const;
    int GetCurrentStageId() const;
    int GetCurrentStagePoints() const;
    int GetCurrentAreaIndex() const { return GetAreaIndex(GetCurrentAreaId()); }
    const AreaDefinition* GetCurrentArea() const { return GetAreaDefinition(GetCurrentAreaId()); }
    const StageDefinition* GetCurrentStage() const;

    bool IsAreaUnlocked(int areaId) const;
    bool HasUnlockedArea(int areaId) const { return IsAreaUnlocked(areaId); }

    // Always false for stages and slots of other areas.
    bool IsFutureStage(int currentAreaId, int currentStageId, int targetStageId) const;
    bool IsFutureSlot(int currentAreaId, int currentStageId, int targetSlotId) const;

    static bool HasPassedStage(const MapProgressVO& progress, int plainProgressScore, bool hasCompletedStage);
};

}
