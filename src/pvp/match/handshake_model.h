#pragma once

#include <map>
#include <optional>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "pvp/match/turn_handshake.h"

namespace quintara::pvp {

struct TurnHandshakeSnapshot {
    int matchPlayerId = 0;
    std::int64_t gameStateHash = 0;
};

struct HashcodeMismatch {
    int turn = 0;
    TurnHandshakeSnapshot localHandshake;
    std::vector<TurnHandshakeSnapshot> otherHandshakes;
};

// What the devices of a match have told each other.
class HandshakeModel : public core::IModel {
public:
    struct HandshakeEntry {
        std::optional<TurnHandshakeVO> localHandshake;
        std::vector<TurnHandshakeVO> otherHandshakes;
    };
    struct Reports {
        int nextTurn = 0;  // all turns before it are reported
        int actionCount = 0;
    };

    std::map<int, HandshakeEntry> handshakes;  // by turn, until that turn is validated
    std::map<int, Reports> reports;            // by the match player id of a remote player
    std::vector<HashcodeMismatch> occuredMismatches;
    bool hasUnhandledMismatches = false;  // holds the match clock until the match service clears it
};

class TurnHandshakeReceivedSignal : public engine::Signal<const TurnHandshakeVO&> {};  // really from its player
class ValidateHandshakeSignal : public engine::Signal<int> {};                         // with the turn
class HandshakeHashMismatchOccuredSignal : public engine::Signal<const HashcodeMismatch&> {};

}
