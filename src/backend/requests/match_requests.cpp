#include "backend/requests/match_requests.h"

#include "backend/answers/match_parser.h"
#include "backend/requests/user_updates.h"
#include "replays/match_replay.h"

namespace quintara::backend {

static auto MatchesOf(const BackendMatchList& answer) {
    return BackendResponseHandler::HandleBackendMatchList(answer.value);
}

engine::Promise<std::shared_ptr<player::MatchData>> GetMatchBackendRequest::SendRequest(const std::string& matchId,
                                                                                        const std::string& version,
                                                                                        bool withIndicator) {
    return Send(routes.getMatch, {matchId, version}, {withIndicator, EFailureHandler::Log})
        .Then(&NetworkParser::ParseBackendMatch);
}

engine::Promise<std::vector<std::shared_ptr<player::MatchData>>> GetPopularMatchesRequest::SendRequest(
    bool withIndicator) {
    return Send(routes.getPopularMatches, {withIndicator, EFailureHandler::Log}).Then(&MatchesOf);
}

engine::Promise<std::vector<std::shared_ptr<player::MatchData>>> GetRecentMatchesRequest::SendRequest(
    bool withIndicator) {
    return Send(routes.getRecentMatches, {withIndicator, EFailureHandler::Log}).Then(&MatchesOf);
}

engine::Promise<> AddMatchReplayDataRequest::SendRequest(const player::MatchData& match, bool withIndicator) {
    if (!match.replay) return engine::Promise<>::Rejected(engine::NullReferenceError("replay"));
    return Send(routes.uploadReplay, {match.id, replays::MatchReplay::Serialize(*match.replay)},
                {withIndicator, EFailureHandler::Log});
}

engine::Promise<> MatchWatchedRequest::SendRequest(const std::string& matchId, bool withIndicator) {
    return Send(routes.matchWatched, {matchId}, {withIndicator, EFailureHandler::Log});
}

engine::Promise<> LeftMatchBackendRequest::SendRequest(bool withIndicator) {
    return SendForUser(routes.matchLeft, {}, {withIndicator});
}

engine::Promise<> AbortMatchRequest::SendRequest() {
    return Send(routes.abortMatch, {.onFailure = EFailureHandler::Warn});
}

engine::Promise<> UpdateBossDamageBackendRequest::SendRequest(float damage, bool withIndicator) {
    return Send(routes.updateBossDamage, {damage}, {withIndicator});
}

}
