#pragma once

#include <cstdint>
#include <string>

#include "engine/bytes.h"

namespace quintara::match {

enum class EActionTypes : std::uint8_t { Select, Deselect, LockIn };

// One change of a player's chain.
struct PlayerAction {
    EActionTypes type;
    int entryId = 0;  // the selected or deselected card

    bool FinishesActionChain() const { return type == EActionTypes::LockIn; }
};

constexpr PlayerAction SelectEntryAction(int entryId) { return {EActionTypes::Select, entryId}; }
constexpr PlayerAction DeselectEntryAction(int entryId) { return {EActionTypes::Deselect, entryId}; }
constexpr PlayerAction LockInSelectionAction() { return {EActionTypes::LockIn}; }

// A player's input with the tick at which every device executes it. Its binary record has five numbers, the code of the
// action type, and the card's id if the type needs one.
struct MatchAction {
    int id = 0;             // assigned by the device that created it
    int matchPlayerId = 0;  // who acts
    int actionChainId = 0;  // the same for all actions that build one chain
    int creationTick = 0;
    int executionTick = 0;
    PlayerAction action{};
    bool hasBeenVisualized = false;  // shown in the preview, or refused there

    std::string ToString() const;  // for logs

    static void Transfer(engine::ByteWriter& bytes, const MatchAction& action);
    static void Transfer(engine::ByteReader& bytes, MatchAction& action);  // throws for an unknown code
};

}
