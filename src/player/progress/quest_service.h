#pragma once

#include <memory>
#include <vector>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "player/map_slots.h"

namespace quintara::player {

struct ValidQuests {
    std::vector<std::shared_ptr<MapSlot>> slots;  // finished quests first, then running ones, then all others
    int finishedCount = 0;
};

// The rules for the quests on the player's map slots.
class QuestService : public core::IService {
public:
    // Several quests can run at the same time while at least one anchor allows it.
    void SetParallelQuestsEnabled(const engine::Living& anchor, bool isEnabled);
    bool CanStartParallelQuests() const { return canStartParallelQuests; }
    bool CanStartQuest() const;

    static bool IsValidQuest(const MapSlot& slot, MapReward::ERewardStates minRewardState);

    // The number of the last stage whose quests count. In the endgame, all stages count.
    int GetStageCheckIndex(int areaId, int stageId) const;

    // Returns the quests of this area up to that stage, and all quests of other areas.
    ValidQuests GetValidQuests(int areaId, int stageId, MapReward::ERewardStates minRewardState) const;

private:
    core::AnchoredBool canStartParallelQuests{false};
};

}
