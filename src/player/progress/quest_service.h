#pragma once

#include <memory>
#include <vector>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "player/map_slots.h"

namespace quintara::player {

struct ValidQuests {
    std::vector<std::shared_ptr<MapSlot>> slots;  // finished quests first, then running ones, then the others
    int finishedCount = 0;
};

// The rules for the quests on the player's map slots.
class QuestService : public core::IService {
public:
    // Quests run side by side while any anchor allows it.
    void SetParallelQuestsEnabled(const engine::Living& anchor, bool isEnabled);
    bool CanStartParallelQuests() const { return canStartParallelQuests; }
    bool CanStartQuest() const;

    static bool IsValidQuest(const MapSlot& slot, MapReward::ERewardStates minRewardState);

    // The number of the last stage whose quests count. For a player in the endgame all stages do.
    int GetStageCheckIndex(int areaId, int stageId) const;

    // The quests up to that stage of the area, and all quests of other areas.
    ValidQuests GetValidQuests(int areaId, int stageId, MapReward::ERewardStates minRewardState) const;

private:
    core::AnchoredBool canStartParallelQuests{false};
};

}
