/*
 * Turns rows of the matches table into records for viewers: short lists without replays, and a
 * single match with its replay. The queries for matches ask for a stored replay, so one without it
 * looks as if it didn't exist. Each list passes its rows through ToBackendMatches, which reads
 * columns by position, so the SELECT lists must keep the same order. The result shown is worked
 * out from the reports in the document at each request. Watching a match raises its view count, by
 * which the popular list is sorted.
 */
#include "server/match_lists.h"

#include <algorithm>

#include "engine/application.h"
#include "server/matches.h"

namespace quintara::server {

using namespace backend;

namespace {

constexpr std::int64_t matchesOnTv = 20;
// The game stores the same number for its player and for all friends together.
constexpr std::int64_t matchesOfPlayers = 30;

// OpenMatch stores this same version with each match. After an update of the server, the lists
// therefore start empty until new matches have been played.
std::string ReplayVersion() { return engine::The<engine::Application>().Version(); }

// A match with contradicting reports counts as cancelled, unless only one of them came from the match's room.
std::string ResultName(const Match& match) {
    // Translates a report from the player's own view into a seat. A victory told by seat 0 and a
    // defeat told by seat 1 both give "PlayerOne".
    const auto nameFor = [&](int seat) -> std::string {
        const auto& report = match.seats[seat].report;
        if (!report) return "";
        if (report->result == match::EMatchResults::Draw) return "Draw";
        return (report->result == match::EMatchResults::Victory) == (seat == 0) ? "PlayerOne" : "PlayerTwo";
    };
    const std::string first = nameFor(0), second = nameFor(1);
    // Exactly one report exists, so joining the two names yields that of the existing one.
    if (first.empty() != second.empty()) return first + second;
    // With two reports of which one is late, the one that came in time decides, even if they
    // disagree.
    if (!first.empty() && match.seats[0].report->isLate != match.seats[1].report->isLate)
        return match.seats[0].report->isLate ? second : first;
    // Two missing reports also end here as "Cancelled".
    return !first.empty() && first == second ? first : "Cancelled";
}

// The columns are id, version, end, views and document.
BackendMatch ToBackendMatch(const Call& call, const Store::Row& row) {
    Match match;
    engine::FromJson(match, row.Text(4));
    // The difference is in seconds and is sent in milliseconds: a match that ended 90 seconds ago
    // gives 90000. An end that lies in the future counts as 0.
    return {.id = row.Text(0),
            .version = row.Text(1),
            .timeSince = std::max<Moment>(call.now - row.Number(2), 0) * 1000,
            .playerOne = match.seats[0].player,
            .playerTwo = match.seats[1].player,
            .matchType = engine::EnumName(match.type),
            .matchResult = ResultName(match),
            .viewCount = static_cast<int>(row.Number(3))};
}

std::vector<BackendMatch> ToBackendMatches(const Call& call, const std::vector<Store::Row>& rows) {
    std::vector<BackendMatch> matches;
    for (const Store::Row& row : rows) matches.push_back(ToBackendMatch(call, row));
    return matches;
}

// Games of another version receive the record without the replay, and tell the player that they can't show it.
BackendMatch GetMatch(Call& call, const BackendStringPair& body) {
    const auto& [id, version] = body;
    // The replay is the sixth column, after the five that ToBackendMatch reads.
    const auto rows = call.store.Run(
        "SELECT id, version, ended_at, views, document, replay FROM matches WHERE id = ? AND replay IS NOT NULL", {id});
    Require(!rows.empty(), EBackendErrorCode::NotExisting);
    BackendMatch match = ToBackendMatch(call, rows[0]);
    // This compares with the version that the asking game sent, while the lists compare with that
    // of the server.
    if (match.version == version) match.replay = rows[0].Text(5);
    return match;
}

// Counts each viewer once.
void NoteMatchWatched(Call& call, const BackendString& body) {
    const std::string& id = body.value;
    // Checked before the insertion, so that unknown ids leave no rows in the viewers table.
    Require(!call.store.Run("SELECT 1 FROM matches WHERE id = ? AND replay IS NOT NULL", {id}).empty(),
            EBackendErrorCode::NotExisting);
    // RETURNING yields a row only for a real insertion. An ignored duplicate yields none, and the
    // view count stays as it is.
    const auto added = call.store.Run("INSERT OR IGNORE INTO viewers (match, account) VALUES (?, ?) RETURNING 1",
                                      {id, call.Caller().id});
    if (!added.empty()) call.store.Run("UPDATE matches SET views = views + 1 WHERE id = ?", {id});
}

}

std::vector<BackendMatch> RecentMatches(Call& call) {
    return ToBackendMatches(call, call.store.Run("SELECT id, version, ended_at, views, document FROM matches "
                                                 "WHERE version = ? AND replay IS NOT NULL "
                                                 "ORDER BY ended_at DESC LIMIT ?",
                                                 {ReplayVersion(), matchesOnTv}));
}

// Among matches with equal views, the later one comes first.
std::vector<BackendMatch> PopularMatches(Call& call) {
    return ToBackendMatches(call, call.store.Run("SELECT id, version, ended_at, views, document FROM matches "
                                                 "WHERE version = ? AND replay IS NOT NULL "
                                                 "ORDER BY views DESC, ended_at DESC LIMIT ?",
                                                 {ReplayVersion(), matchesOnTv}));
}

// One half finds the account in the first seat, the other in the second. UNION ALL can't list a
// match twice, because OpenMatch refuses the same account in both seats. The order and the limit
// apply to both halves together.
std::vector<BackendMatch> MatchesOf(Call& call, const Account& account) {
    return ToBackendMatches(call, call.store.Run("SELECT id, version, ended_at, views, document FROM matches "
                                                 "WHERE player_one = ?1 AND version = ?2 AND replay IS NOT NULL "
                                                 "UNION ALL "
                                                 "SELECT id, version, ended_at, views, document FROM matches "
                                                 "WHERE player_two = ?1 AND version = ?2 AND replay IS NOT NULL "
                                                 "ORDER BY ended_at DESC LIMIT ?3",
                                                 {account.id, ReplayVersion(), matchesOfPlayers}));
}

// The named indexes list only the friends' matches, where SQLite by itself would go through those of all players.
std::vector<BackendMatch> FriendMatches(Call& call, const Account& account) {
    // Friends are stored by tag but matches by account id, so `others` translates first. Each
    // inner query takes the newest 30 of one seat, which is enough, as the newest 30 of all must
    // be among these. UNION drops the second row of a match between two friends, and the outer
    // limit cuts up to 60 matches down to 30.
    return ToBackendMatches(
        call, call.store.Run("WITH others AS MATERIALIZED (SELECT id FROM friends JOIN accounts ON tag = friend "
                             "WHERE player = ?1) "
                             "SELECT id, version, ended_at, views, document FROM matches WHERE rowid IN ("
                             "SELECT * FROM (SELECT rowid FROM matches INDEXED BY replays_of_player_one "
                             "WHERE player_one IN others AND version = ?2 AND replay IS NOT NULL "
                             "ORDER BY ended_at DESC LIMIT ?3) UNION "
                             "SELECT * FROM (SELECT rowid FROM matches INDEXED BY replays_of_player_two "
                             "WHERE player_two IN others AND version = ?2 AND replay IS NOT NULL "
                             "ORDER BY ended_at DESC LIMIT ?3)) "
                             "ORDER BY ended_at DESC LIMIT ?3",
                             {account.tag, ReplayVersion(), matchesOfPlayers}));
}

void BindMatchLists(Handlers& handlers) {
    handlers.Bind(routes.getMatch, GetMatch);
    handlers.Bind(routes.getRecentMatches, [](Call& call) { return BackendMatchList{RecentMatches(call)}; });
    handlers.Bind(routes.getPopularMatches, [](Call& call) { return BackendMatchList{PopularMatches(call)}; });
    handlers.Bind(routes.matchWatched, NoteMatchWatched);
}

}
