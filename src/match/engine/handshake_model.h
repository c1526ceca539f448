#pragma once

#include <map>
#include <optional>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "match/engine/turn_handshake.h"

namespace quintara::match {

struct TurnHandshakeSnapshot {
    int matchPlayerId = 0;
    std::int64_t gameStateHash = 0;
};

struct HashcodeMismatch {
    int turn = 0;
    TurnHandshakeSnapshot localHandshake;
    std::vector<TurnHandshakeSnapshot> otherHandshakes;
};

// What the devices of a match have reported to each other.
class HandshakeModel : public core::IModel {
public:
    struct HandshakeEntry {
        std::optional<TurnHandshakeVO> localHandshake;
        std::vector<TurnHandshakeVO> otherHandshakes;
    };
    struct Reports {
        int nextTurn = 0;  // all earlier turns have been reported
        int actionCount = 0;
    };

    std::map<int, HandshakeEntry> handshakes;  // by turn; removed when the turn has been validated
    std::map<int, Reports> reports;            // by the match player id of a remote player
    std::vector<HashcodeMismatch> occuredMismatches;
    bool hasUnhandledMismatches = false;  // stops the match clock until the match service resets it
};

class TurnHandshakeReceivedSignal : public engine::Signal<const TurnHandshakeVO&> {};  // the sender has been verified
class ValidateHandshakeSignal : public engine::Signal<int> {};                         // the turn
class HandshakeHashMismatchOccuredSignal : public engine::Signal<const HashcodeMismatch&> {};

}
