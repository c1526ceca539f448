#pragma once

#include <optional>
#include <string_view>

namespace quintara::player {
struct MapReward;
}

namespace quintara::tracking {

// Sends a step of a quest as "quests"; nothing for a reward that takes no time. What `seconds` means depends on the
// action: what is left of a "started" quest, what was skipped of a "finished" one, the length of a "received" one.
// Without the gems that a speed-up has cost, the record tells what one would cost now.
void TrackQuestEvent(const player::MapReward& quest, bool isParallelQuest, std::string_view action, int seconds,
                     std::optional<int> gemsSpent = std::nullopt);

}
