#pragma once

#include <cstdint>
#include <vector>

#include "match/engine/match_action.h"

namespace quintara::pvp {

// What a device tells the other at the start of the match (turn 0) and of each turn.
struct TurnHandshakeVO {
    static void Transfer(auto& bytes, auto& handshake) {
        bytes(handshake.matchPlayerId, handshake.turn, handshake.randomizerCount, handshake.gameStateHash,
              handshake.actions);
    }

    int matchPlayerId = 0;
    int turn = 0;
    int randomizerCount = 0;  // of the sender's own generator; only for the report of a mismatch
    std::int64_t gameStateHash = 0;
    std::vector<match::MatchAction> actions;  // the input of the turn before, which runs in the turn after
};

}
