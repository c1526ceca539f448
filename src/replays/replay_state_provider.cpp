/*
 * Remembers whose results were shown and reports an id to the callback only when it is added for
 * the first time.
 */
#include "replays/replay_state_provider.h"

#include <algorithm>

#include "player/match_data.h"

namespace quintara::replays {

void ReplayStateProvider::MarkResultAsShown(const std::string& matchId) {
    if (shownMatchResults.insert(matchId).second) onMatchShownCallback(matchId);
}

bool ReplayStateProvider::HasResultBeenShown(const player::MatchData& match) const {
    if (shownMatchResults.contains(match.id)) return true;
    // An empty tag must not match players without one.
    return !userTag.empty() && std::ranges::count(match.players, userTag, &player::MatchPlayerData::playerTag) > 0;
}

}
