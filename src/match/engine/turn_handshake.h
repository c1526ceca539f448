#pragma once

#include <cstdint>
#include <vector>

#include "match/engine/match_action.h"

namespace quintara::match {

// Sent to the other device at the start of the match (turn 0) and of each turn.
struct TurnHandshakeVO {
    static void Transfer(auto& bytes, auto& handshake) {
        bytes(handshake.matchPlayerId, handshake.turn, handshake.randomizerCount, handshake.gameStateHash,
              handshake.actions);
    }

    int matchPlayerId = 0;
    int turn = 0;
    int randomizerCount = 0;  // the sender's count of random numbers; only used to report mismatches
    std::int64_t gameStateHash = 0;
    std::vector<MatchAction> actions;  // the input of the previous turn, which is executed in the next one
};

}
