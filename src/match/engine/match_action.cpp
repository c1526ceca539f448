/*
 * Turns match actions into log text and into binary records and back. Both Transfer functions must
 * handle the same fields in the same order, since the record carries no field names.
 */
#include "match/engine/match_action.h"

#include "engine/enum_names.h"
#include "engine/text.h"

namespace quintara::match {

// The code of the first action type in the binary records of peers and replays.
constexpr int firstTypeCode = 101;
// Writer and reader both ask this, so they agree on whether a card id follows the type code.
static bool HasEntry(EActionTypes type) { return type != EActionTypes::LockIn; }

std::string MatchAction::ToString() const {
    const std::string entry = HasEntry(action.type) ? engine::Format(" of entry {0}", action.entryId) : "";
    return engine::Format("{0}: {1}{2} by player {3}", id, engine::EnumName(action.type), entry, matchPlayerId);
}

void MatchAction::Transfer(engine::ByteWriter& bytes, const MatchAction& action) {
    bytes(action.id, action.matchPlayerId, action.actionChainId, action.creationTick, action.executionTick);
    bytes(firstTypeCode + static_cast<int>(action.action.type));
    if (HasEntry(action.action.type)) bytes(action.action.entryId);
}

void MatchAction::Transfer(engine::ByteReader& bytes, MatchAction& action) {
    bytes(action.id, action.matchPlayerId, action.actionChainId, action.creationTick, action.executionTick);
    // The subtraction is done in 64 bits, so that even the smallest 32-bit code cannot overflow.
    // Code 101 gives 0, which is Select, and 103 gives LockIn.
    const auto type = bytes.Read<std::int32_t>() - std::int64_t{firstTypeCode};
    if (type < 0 || type > static_cast<int>(EActionTypes::LockIn)) throw engine::DataError("Unknown type of action");
    action.action = {static_cast<EActionTypes>(type)};
    if (HasEntry(action.action.type)) bytes(action.action.entryId);
    // The flag is not part of the record. Clearing it lets the receiving device show the action
    // when it executes it.
    action.hasBeenVisualized = false;
}

}
