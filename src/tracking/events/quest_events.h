#pragma once

#include <optional>
#include <string_view>

namespace quintara::player {
struct MapReward;
}

namespace quintara::tracking {

// Sends a step of a quest as "quests"; ignores rewards without a duration. The meaning of `seconds` depends on the
// action: the remaining time of a "started" quest, the skipped time of a "finished" one, the duration of a "received"
// one. If `gemsSpent` is empty, the record contains the current price of a speed-up.
void TrackQuestEvent(const player::MapReward& quest, bool isParallelQuest, std::string_view action, int seconds,
                     std::optional<int> gemsSpent = std::nullopt);

}
