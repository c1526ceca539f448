/*
 * Decides which quests on the local player's map slots count and whether another may start.
 * GetValidQuests first turns area and stage into a stage count, then filters the slots by reward,
 * state and position, and finally sorts what is left. It keeps no result between calls: each one
 * reads the current user's slots again.
 */
#include "player/progress/quest_service.h"

#include <algorithm>
#include <ranges>

#include "core/messaging/global_context.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "player/reward_definitions.h"

namespace quintara::player {

using core::GlobalContext::GetService;

static bool LiesOnFirstStages(const MapSlotDefinition& slot, int stageCount) {
    const AreaDefinition* const area = Database().GetMapSlotAreaOwner(slot);
    const auto hasSlot = [&](const StageDefinition* stage) { return std::ranges::count(stage->mapSlots, &slot) > 0; };
    // views::take needs a count that is not negative, hence the clamp. With a count of 2, a slot
    // on the third stage fails; with 0 or without an owning area, every slot fails.
    return area && std::ranges::any_of(area->stages | std::views::take(std::max(stageCount, 0)), hasSlot);
}

void QuestService::SetParallelQuestsEnabled(const engine::Living& anchor, bool isEnabled) {
    canStartParallelQuests.SetValue(anchor, isEnabled);
}

bool QuestService::CanStartQuest() const { return CanStartParallelQuests() || !LocalUser().HasRunningQuest(); }

bool QuestService::IsValidQuest(const MapSlot& slot, MapReward::ERewardStates minRewardState) {
    const MapReward* const reward = slot.activeMapReward.get();
    return reward && reward->rewardDefinition->conditionType == EConditionType::QUEST &&
           reward->State() >= minRewardState;
}

int QuestService::GetStageCheckIndex(int areaId, int stageId) const {
    const auto map = GetService<MapProgressService>();
    const AreaDefinition* const current = map->GetCurrentArea();
    if (current && current->isEndgame) return static_cast<int>(current->stages.size());
    return map->GetStageNumber(areaId, stageId);
}

ValidQuests QuestService::GetValidQuests(int areaId, int stageId, MapReward::ERewardStates minRewardState) const {
    const int stageCount = GetStageCheckIndex(areaId, stageId);
    const auto stateOf = [](const std::shared_ptr<MapSlot>& slot) { return slot->activeMapReward->State(); };
    ValidQuests quests;
    for (const auto& slot : LocalUser().mapSlots) {
        // This check must come first, as it rules out slots without a reward, which stateOf
        // dereferences.
        if (!IsValidQuest(*slot, minRewardState)) continue;
        if (slot->areaId == areaId && !LiesOnFirstStages(*slot->mapSlotDefinition, stageCount)) continue;
        quests.slots.push_back(slot);
        if (stateOf(slot) == MapReward::ERewardStates::Finished) ++quests.finishedCount;
    }
    // Sorts by descending state; slots of equal state keep their order from mapSlots.
    std::ranges::stable_sort(quests.slots, std::greater(), stateOf);
    return quests;
}

}
