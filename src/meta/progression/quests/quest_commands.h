#pragma once

#include <vector>

#include "core/messaging/binding.h"
#include "meta/progression/quests/quest_signals.h"

namespace quintara::meta {

// Starts a quest with these heroes: the main hero first, and null for an empty slot. The quest starts locally at once.
// If the backend refuses it, its next record corrects this.
void StartQuestCommand(std::shared_ptr<player::MapReward> quest, const std::vector<player::Hero*>& heroes);

// Counts down the `timeLeft` of the rewards on the map, in whole seconds, including the time that the game spent in the
// background.
class UpdateMapSlotsCommand : public core::IService {
public:
    UpdateMapSlotsCommand();

private:
    void Update();

    double lastUpdateTime;  // in seconds since the start; keeps the fraction for the next update
};

}
