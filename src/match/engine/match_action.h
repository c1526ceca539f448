#pragma once

#include <cstdint>
#include <string>

#include "engine/bytes.h"

namespace quintara::match {

enum class EActionTypes : std::uint8_t { Select, Deselect, LockIn };

// What a player does to his chain.
struct PlayerAction {
    EActionTypes type;
    int entryId = 0;  // of the card that is selected or deselected

    bool FinishesActionChain() const { return type == EActionTypes::LockIn; }
};

constexpr PlayerAction SelectEntryAction(int entryId) { return {EActionTypes::Select, entryId}; }
constexpr PlayerAction DeselectEntryAction(int entryId) { return {EActionTypes::Deselect, entryId}; }
constexpr PlayerAction LockInSelectionAction() { return {EActionTypes::LockIn}; }

// An input with the tick at which every device executes it. Peers and replays have it as bytes: five numbers, the code
// of the action, and the card where there is one.
struct MatchAction {
    int id = 0;             // from the device that made it
    int matchPlayerId = 0;  // who acts
    int actionChainId = 0;  // the same for all actions that build one chain
    int creationTick = 0;
    int executionTick = 0;
    PlayerAction action{};
    bool hasBeenVisualized = false;  // its player has seen it, or was refused

    std::string ToString() const;  // for logs

    static void Transfer(engine::ByteWriter& bytes, const MatchAction& action);
    static void Transfer(engine::ByteReader& bytes, MatchAction& action);  // throws for an unknown code
};

}
