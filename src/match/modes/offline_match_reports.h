#pragma once

#include <memory>
#include <string>

#include "engine/promise.h"
#include "match/engine/match_result.h"
#include "match/modes/game_mode.h"

namespace quintara::player {
class MatchReward;
}

// Asks for the rewards of matches that were played offline, and reports friendly battles and clan training, which only
// count for events. The server is often away when a match ends, so the game goes on asking, also after the player has
// left the match, but not during his next one. The report stays on the device until the server has answered it, and
// each login sends what is left.
namespace quintara::match::OfflineMatchReports {

// `matchId` is empty, or that of an online match which went on offline. The promise stays pending while the
// server is away, and is rejected after an error popup.
engine::Promise<std::shared_ptr<player::MatchReward>> Send(const MatchResultVO& result, EMatchTypes matchType,
                                                           const std::string& matchId);

// For a friendly battle or clan training that began online. A refusal is only logged, since the player misses nothing.
void SendFriendly(const MatchResultVO& result, EMatchTypes matchType, const std::string& matchId);

void SendAllStored();  // after a login

}
