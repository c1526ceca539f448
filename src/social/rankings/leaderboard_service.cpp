/*
 * Sends the backend request that fits a board type and turns the promise it gets into a signal.
 * Callers receive no result; success and failure reach the listeners on the same channel. The row
 * type of the promise selects the `LeaderboardResponseSignal` that is dispatched.
 */
#include "social/rankings/leaderboard_service.h"

#include "backend/exceptions.h"
#include "backend/requests/clan_requests.h"
#include "backend/requests/social_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/shared/clan.h"

namespace quintara::social {

// A timeout can show up as an HTTP code or as a backend code, so both are checked. Exceptions of
// another type make the cast null and do not count as timeouts.
static bool HasTimedOut(const std::exception& failure) {
    const auto* const refusal = dynamic_cast<const backend::BackendException*>(&failure);
    return refusal && (refusal->httpErrorCode == backend::EHttpErrorCode::TimeOut ||
                       refusal->HasBackendErrorCode(backend::EBackendErrorCode::TimedOut));
}

template<class Row>
static void Announce(player::ELeaderboardType boardType, engine::Promise<std::vector<std::shared_ptr<Row>>> request) {
    const auto announce = [](const LeaderboardResponse<Row>& response) {
        core::GlobalContext::GetSignal<LeaderboardResponseSignal<Row>>().Dispatch(response);
    };
    // The handlers capture by value because they may run after this function has returned.
    request.Done(
        [=](const std::vector<std::shared_ptr<Row>>& rows) {
            announce({boardType, rows});
        },
        [=](const std::exception& failure) {
            core::Logger<LeaderboardService>().LogError("Error during {0} leaderboard request:\n{1}", boardType,
                                                        failure.what());
            // `error` is set even if the text of the exception is empty, so `Successful()` is
            // false for each failure.
            announce({.boardType = boardType, .error = failure.what(), .hasTimedOut = HasTimedOut(failure)});
        });
}

void LeaderboardService::RequestLeaderboardUpdate(player::ELeaderboardType boardType, int entriesToRequest,
                                                  const std::string& country) {
    switch (boardType) {
        using enum player::ELeaderboardType;
        case Local:
        case Global:
        case HallOfFame:
            return Announce(boardType, backend::GetTopPlayerListBackendRequest::SendRequest(boardType, country,
                                                                                            entriesToRequest, false));
        case player::ELeaderboardType::Clan:
            return Announce(boardType, backend::GetTopClansRequest::SendRequest(entriesToRequest, false));
        // Such a type is only logged; no signal is dispatched for it.
        default:
            core::Logger<LeaderboardService>().LogError("Unhandled board type request: {0}", boardType);
    }
}

}
