/*
 * Fetches played matches, uploads replays, reports on the current match and keeps the last online
 * result on the device. A replay goes through the KeptReports object, and after a successful
 * upload the match is added to the local profile if it is not there yet. The kept result is
 * written by LastMatchResult under a key for the current server and read back by Find, which does
 * not delete it.
 */
#include "backend/requests/match_requests.h"

#include "backend/answers/match_parser.h"
#include "backend/kept_reports.h"
#include "backend/requests/user_updates.h"
#include "backend/transport.h"
#include "match/engine/match_result.h"
#include "match/players/quintara_player.h"
#include "match/records/match_replay.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::backend {

using core::GlobalContext::GetService;

static constexpr char lastMatchKey[] = "lastMatchResult";

// Unwraps the list from its record, so that both list requests can share one handler.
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

// The login before a late upload had no such match among the player's own ones.
static void ListOwnMatch(const std::string& matchId) {
    // The handler captures this pointer, so the match goes to the profile that was current at the
    // time of the call.
    const auto profile = player::LocalUser().publicProfile;
    if (profile->GetMatch(matchId)) return;
    const auto add = [profile](const std::shared_ptr<player::MatchData>& match) { profile->matches.push_back(match); };
    // A failure is dropped on purpose: the upload has already succeeded, and only the entry in the
    // list is missing.
    GetMatchBackendRequest::SendRequest(matchId, app::GameVersion::ReplayVersion(), false)
        .Done(add, [](const std::exception&) {});
}

static engine::Promise<> UploadReplay(const BackendStringPair& replay) {
    // The id is copied into the handler, since the referenced replay may be gone when the answer
    // arrives.
    return Send(routes.uploadReplay, replay, {.onFailure = EFailureHandler::Log}).Then([matchId = replay.valueOne] {
        ListOwnMatch(matchId);
    });
}

// New and stored uploads both go through this object, which calls UploadReplay for a single
// replay.
static constexpr KeptReports<BackendStringPair> replayUploads{"replaysToUpload", &UploadReplay};

void AddMatchReplayDataRequest::SendRequest(const player::MatchData& match) {
    // Serialized at once, so the report consists of the id and text and no longer depends on the
    // match object.
    if (match.replay) replayUploads.Send({match.id, match::MatchReplay::Serialize(*match.replay)});
}

void AddMatchReplayDataRequest::SendStored() { replayUploads.SendStored(); }

engine::Promise<> MatchWatchedRequest::SendRequest(const std::string& matchId, bool withIndicator) {
    return Send(routes.matchWatched, {matchId}, {withIndicator, EFailureHandler::Log});
}

engine::Promise<> LeftMatchBackendRequest::SendRequest(bool withIndicator) {
    return SendForUser(routes.matchLeft, {}, {withIndicator});
}

BackendMatchResult ToBackendMatchResult(const match::MatchResultVO& result) {
    const auto now = static_cast<std::int64_t>(engine::The<engine::Clock>().UtcNow().UnixSeconds());
    // Must come before the winner is dereferenced. A draw fills in endedAt alone and leaves the
    // other fields at their defaults.
    if (result.isDraw) return {.endedAt = now};
    const match::QuintaraPlayer& winner = *result.winner;
    // The lower bound of 1 prevents a division by zero. With 450 of 600 hit points the share is
    // 0.75; with 700 of 600 it is about 1.17 and is capped to 1 below.
    const float share = static_cast<float>(winner.Hitpoints()) / static_cast<float>(std::max(winner.MaxHitpoints(), 1));
    return {.winnerId = winner.IsLocalPlayer() ? player::LocalUser().playerId.id : "Bot",
            .winnerHp = std::min(share, 1.0f),
            .endedAt = now};
}

static void KeepRecord(BackendMatchResult record, const std::string& matchId) {
    if (matchId.empty()) return;  // an offline match; the next login may still have to report the online one before it
    record.matchId = matchId;
    // There is one record for each server, so a new one replaces the last. This is how the final
    // result takes the place of the running record.
    GetService<toolbox::ILocalStorageWriter>()->SetString(KeyOfServer(lastMatchKey), engine::ToJson(record));
}

void LastMatchResult::Keep(const match::MatchResultVO& result, const std::string& matchId) {
    KeepRecord(ToBackendMatchResult(result), matchId);
}

void LastMatchResult::KeepRunning(const std::string& matchId) { KeepRecord({.isRunning = true}, matchId); }

std::optional<BackendMatchResult> LastMatchResult::Find() {
    const auto storage = GetService<toolbox::ILocalStorageReader>();
    // The value under the plain key serves as the default for the server's own key, so a record
    // stored without a server is still found. If neither exists, there is no result.
    const std::string json = storage->GetString(KeyOfServer(lastMatchKey), storage->GetString(lastMatchKey, ""));
    if (json.empty()) return std::nullopt;
    try {
        BackendMatchResult record;
        engine::FromJson(record, json);
        return record;
    } catch (const engine::DataError&) {
        return std::nullopt;  // a damaged record must not stop a login
    }
}

engine::Promise<> AbortMatchRequest::SendRequest() {
    return Send(routes.abortMatch, {.onFailure = EFailureHandler::Warn});
}

engine::Promise<> UpdateBossDamageBackendRequest::SendRequest(float damage, bool withIndicator) {
    return Send(routes.updateBossDamage, {damage}, {withIndicator, EFailureHandler::Log});
}

}
