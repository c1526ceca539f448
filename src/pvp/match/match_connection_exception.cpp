/*
 * Translates matchmaking failures into connection loss reasons, and reads the reason back out of a
 * caught exception.
 */
#include "pvp/match/match_connection_exception.h"

#include "engine/enum_names.h"

namespace quintara::pvp {

// Not reversible: two sources become `NotConnected`, and whatever has no case of its own becomes
// `Error`.
EMatchConnectionLossReason Convert(match::MatchTypes::EMatchmakingFailedReason reason) {
    using From = match::MatchTypes::EMatchmakingFailedReason;
    using To = EMatchConnectionLossReason;
    switch (reason) {
        case From::Timeout:
            return To::Timeout;
        case From::TooManyAttempts:
            return To::TooManyRetries;
        case From::NotConnected:
        case From::NotInRoom:
            return To::NotConnected;
        case From::RoomDoesNotExist:
            return To::RoomDoesNotExist;
        case From::UserDoesNotExistInRoom:
            return To::UserDoesNotExistInRoom;
        default:
            return To::Error;
    }
}

EMatchConnectionLossReason ReasonOf(const std::exception& exception) {
    // The cast gives null for other exception types, so callers can pass whatever they caught.
    const auto* const loss = dynamic_cast<const MatchConnectionException*>(&exception);
    return loss ? loss->reason : EMatchConnectionLossReason::Error;
}

// `what()` returns the name of the reason, which makes it readable in logs.
MatchConnectionException::MatchConnectionException(EMatchConnectionLossReason reason)
    : runtime_error(engine::EnumName(reason)),
      reason(reason) {}

}
