/*
 * Answers two requests for a ranking, both by way of RankPlayers. The handlers unpack the request,
 * RankPlayers checks and limits its values, and FindPlayers picks the query for the kind of
 * leaderboard. The documents found become the scores that are sent back, in the order of the
 * query. No state is kept between calls.
 */
#include <algorithm>
#include <limits>

#include "engine/text.h"
#include "player/shared/player_score.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using player::ELeaderboardType;

namespace {

constexpr int maxRankedPlayers = 100;

int ParseInt(const std::string& text) {
    const auto number = engine::ParseNumber<int>(text);
    Require(number.has_value());
    return *number;
}

// Whoever has not started the game since the end of a season still has that season's score, and is left out. On the
// first day of a month these are nearly all players, and CASE saves SQLite from reading their documents.
std::vector<Store::Row> FindPlayers(const Call& call, ELeaderboardType type, const std::string& country, int minScore,
                                    int maxScore, int limit) {
    // This board has a score of its own, so an unrewarded season place doesn't exclude anybody
    // here.
    if (type == ELeaderboardType::HallOfFame) {
        return call.store.Run(
            "SELECT document FROM accounts WHERE hall_of_fame_score > 0 AND hall_of_fame_score BETWEEN ? AND ? "
            "AND NOT is_banned ORDER BY hall_of_fame_score DESC, rowid LIMIT ?",
            {minScore, maxScore, limit});
    }
    if (type == ELeaderboardType::Local) {
        return call.store.Run(
            "SELECT document FROM accounts WHERE country = ? AND score BETWEEN ? AND ? "
            "AND CASE WHEN EXISTS (SELECT 1 FROM season_places WHERE account = id AND is_rewarded = 0) THEN FALSE "
            "ELSE NOT is_banned END ORDER BY score DESC, rowid LIMIT ?",
            {country, minScore, maxScore, limit});
    }
    // Only Global gets here, because RankPlayers refuses the types that have no query. Equal
    // scores are ordered by rowid, so that ties don't change places between two requests.
    return call.store.Run(
        "SELECT document FROM accounts WHERE score BETWEEN ? AND ? "
        "AND CASE WHEN EXISTS (SELECT 1 FROM season_places WHERE account = id AND is_rewarded = 0) THEN FALSE "
        "ELSE NOT is_banned END ORDER BY score DESC, rowid LIMIT ?",
        {minScore, maxScore, limit});
}

BackendPlayerScoreList RankPlayers(Call& call, const std::string& board, const std::string& country, int minScore,
                                   int maxScore, int limit) {
    using enum ELeaderboardType;
    const ELeaderboardType type = player::LeaderboardType::EnumOf(board);
    Require(type == HallOfFame || type == Local || type == Global);
    // SQLite takes a negative LIMIT as no limit at all, and std::min below would let it through.
    Require(limit > 0);
    minScore = std::max(minScore, 1);  // players without points are not ranked
    BackendPlayerScoreList ranking;
    // A request for 500 players gets at most 100. If the lowest score is above the highest,
    // BETWEEN finds no rows and the list is empty.
    for (const auto& row : FindPlayers(call, type, country, minScore, maxScore, std::min(limit, maxRankedPlayers))) {
        ranking.value.push_back(ToBackendScore(call, call.Peek(row.Text(0))));
        ranking.value.back().board = board;
    }
    return ranking;
}

// The body has the leaderboard, the country and the number of players.
BackendPlayerScoreList GetTopPlayers(Call& call, const BackendStringList& body) {
    Require(body.value.size() == 3);
    return RankPlayers(call, body.value[0], body.value[1], 1, std::numeric_limits<int>::max(), ParseInt(body.value[2]));
}

BackendPlayerScoreList GetPlayersByScore(Call& call, const BackendLeaderboardSettings& body) {
    // The country comes from the caller's account, not from the request. It only matters on the
    // Local board.
    return RankPlayers(call, body.board, call.Caller().identity.country, ParseInt(body.min), ParseInt(body.max),
                       body.limit);
}

}

void BindRankings(Handlers& handlers) {
    handlers.Bind(routes.getTopPlayerList, GetTopPlayers);
    handlers.Bind(routes.getPlayerListByScore, GetPlayersByScore);
}

}
