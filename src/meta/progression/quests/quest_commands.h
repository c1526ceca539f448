#pragma once

#include <optional>
#include <vector>

#include "core/messaging/binding.h"
#include "meta/progression/quests/quest_signals.h"

namespace quintara::meta {

// Sends heroes on a quest: the main hero first, and null for an empty place. The quest runs at once; the backend is
// told of it, and its next record decides.
void StartQuestCommand(std::shared_ptr<player::MapReward> quest, const std::vector<player::Hero*>& heroes);

// Counts down the time that is left of what runs on the map, in whole seconds. It catches up on the time that the game
// spent in the background.
class UpdateMapSlotsCommand : public core::IService {
public:
    UpdateMapSlotsCommand();

private:
    void Update();
    void OnFocusChanged(bool hasFocus);

    std::optional<double> lastUpdateTime;  // in seconds since the start; a part of a second is left for the next time
};

}
