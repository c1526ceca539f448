/*
 * Answers questions about the order of areas, stages and map slots. Areas form a linked list that
 * begins at the database's first area, while stages are numbered by their place in their area's
 * list. The queries about the current position read the local user on each call and pass his ids
 * to the general lookups.
 */
#include "player/progress/map_progress_service.h"

#include <algorithm>

#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::player {

std::vector<const AreaDefinition*> MapProgressService::GetAreas() const {
    std::vector<const AreaDefinition*> areas;
    // The chain must end with null; a cycle would keep this loop running forever.
    for (const AreaDefinition* area = Database().firstArea; area; area = area->nextArea) areas.push_back(area);
    return areas;
}

const AreaDefinition* MapProgressService::GetAreaDefinition(int areaId) const {
    return Database().GetAreaDefinition(areaId);
}

const StageDefinition* MapProgressService::GetStageDefinition(int areaId, int stageId) const {
    const int number = GetStageNumber(areaId, stageId);
    // A positive number also proves that the area exists, so it needs no null check. Numbers start
    // with 1, hence the subtraction.
    return number > 0 ? GetAreaDefinition(areaId)->stages[number - 1] : nullptr;
}

// With areas 10, 20 and 30 in the chain, id 20 gives 2 and the unknown id 99 gives 4.
int MapProgressService::GetAreaIndex(int areaId) const {
    int index = 1;
    for (const AreaDefinition* area = Database().firstArea; area && area->Id() != areaId; area = area->nextArea)
        ++index;
    return index;
}

int MapProgressService::GetStageNumber(int areaId, int stageId) const {
    const AreaDefinition* const area = GetAreaDefinition(areaId);
    if (!area) return -1;
    const auto found = std::ranges::find(area->stages, stageId, &StageDefinition::Id);
    return found == area->stages.end() ? -1 : static_cast<int>(found - area->stages.begin()) + 1;
}

int MapProgressService::GetAreaIdOfMapSlot(const MapSlotDefinition& slot) const {
    const AreaDefinition* const area = Database().GetMapSlotAreaOwner(slot);
    return area ? area->Id() : -1;
}

int MapProgressService::GetCurrentAreaId() const { return LocalUser().areaDefinitionId.Value(); }
int MapProgressService::GetCurrentStageId() const { return LocalUser().stageDefinitionId.Value(); }
int MapProgressService::GetCurrentStagePoints() const { return LocalUser().stagePoints; }

const StageDefinition* MapProgressService::GetCurrentStage() const {
    return GetStageDefinition(GetCurrentAreaId(), GetCurrentStageId());
}

bool MapProgressService::IsAreaUnlocked(int areaId) const {
    const AreaDefinition *const current = GetCurrentArea(), *const area = GetAreaDefinition(areaId);
    // Compares the authored `areaIndex` values, not positions in the chain. The current area
    // itself counts as unlocked.
    return current && area && current->areaIndex >= area->areaIndex;
}

bool MapProgressService::IsFutureStage(int currentAreaId, int currentStageId, int targetStageId) const {
    const int current = GetStageNumber(currentAreaId, currentStageId);
    // An unknown current stage is -1 and would come before every real stage, so it is excluded
    // first. An unknown target is -1 too and fails the comparison.
    return current > 0 && current < GetStageNumber(currentAreaId, targetStageId);
}

bool MapProgressService::IsFutureSlot(int currentAreaId, int currentStageId, int targetSlotId) const {
    const AreaDefinition* const area = GetAreaDefinition(currentAreaId);
    if (!area) return false;
    for (const StageDefinition* stage : area->stages) {
        // The first stage that contains the slot decides.
        if (std::ranges::count(stage->mapSlots, targetSlotId, &MapSlotDefinition::Id) > 0) {
            return IsFutureStage(currentAreaId, currentStageId, stage->Id());
        }
    }
    return false;
}

// `progress.stage` must not be null. With 100 points and 20 map points the threshold is 120: a
// score of 121 has passed the stage, 119 has not.
bool MapProgressService::HasPassedStage(const MapProgressVO& progress, int plainProgressScore, bool hasCompletedStage) {
    const int threshold = progress.stage->points + progress.stage->mapPoints;
    return plainProgressScore > threshold || (plainProgressScore == threshold && !hasCompletedStage);
}

}
