/*
 * Lists the ways a match connection can be lost, and lets an exception carry one of them to its
 * handler.
 */
#pragma once

#include <stdexcept>

#include "match/engine/match_types.h"

namespace quintara::pvp {

enum class EMatchConnectionLossReason {
    RoomDoesNotExist,
    UserDoesNotExistInRoom,
    TooManyRetries,
    Timeout,
    // `Convert` does not return this one.
    Aborted,
    Error,
    NotConnected
};

EMatchConnectionLossReason Convert(match::MatchTypes::EMatchmakingFailedReason reason);
EMatchConnectionLossReason ReasonOf(const std::exception& exception);  // Error for any other exception

class MatchConnectionException : public std::runtime_error {
public:
    explicit MatchConnectionException(EMatchConnectionLossReason reason);

    // Const, so it cannot drift from the name in the message.
    const EMatchConnectionLossReason reason;
};

}
