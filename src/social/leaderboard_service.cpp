/*
 * Requests the top players of a leaderboard from the backend and announces the outcome as a
 * signal. Success and failure use the same signal, so a listener must check the response for an
 * error before it relies on the scores.
 */
#include "social/leaderboard_service.h"

#include "backend/exceptions.h"
#include "backend/requests/social_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"

namespace quintara::social {

void LeaderboardService::RequestLeaderboardUpdate(ELeaderboardType boardType, int entriesToRequest,
                                                  const std::string& country) {
    // Relies on the order of the enum: a board type outside this range is only logged, and no
    // response follows.
    if (boardType < ELeaderboardType::Local || boardType > ELeaderboardType::HallOfFame) {
        return core::Logger<LeaderboardService>().LogError("Unhandled board type request: {0}", boardType);
    }
    // Captures nothing, so the callbacks can copy it and run after this method has returned.
    const auto announce = [](const LeaderboardResponse<PlayerScore>& response) {
        core::GlobalContext::GetSignal<LeaderboardResponseSignal<PlayerScore>>().Dispatch(response);
    };
    backend::GetTopPlayerListBackendRequest::SendRequest(boardType, country, entriesToRequest, false)
        .Done(
            [=](const std::vector<std::shared_ptr<PlayerScore>>& scores) {
                announce({boardType, scores});
            },
            [=](const std::exception& failure) {
                core::Logger<LeaderboardService>().LogError("Error during {0} leaderboard request:\n{1}", boardType,
                                                            failure.what());
                const bool hasTimedOut =
                    backend::BackendException::GetErrorCode(failure) == backend::EBackendErrorCode::TimedOut;
                // Carries no scores; the board type tells listeners which request failed.
                announce({.boardType = boardType, .error = failure.what(), .hasTimedOut = hasTimedOut});
            });
}

}
