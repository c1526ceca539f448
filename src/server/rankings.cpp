#include <algorithm>
#include <charconv>
#include <limits>

#include "player/shared/player_score.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using player::ELeaderboardType;

namespace {

constexpr int maxRankedPlayers = 100;

int ParseInt(const std::string& text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    Require(error == std::errc() && end == text.data() + text.size());
    return number;
}

// All accounts of a server have the same country, so the local and the global ranking are equal.
BackendPlayerScoreList RankPlayers(Call& call, const std::string& board, int minScore, int maxScore, int limit) {
    const ELeaderboardType type = player::LeaderboardType::EnumOf(board);
    const bool isHallOfFame = type == ELeaderboardType::HallOfFame;
    Require(isHallOfFame || type == ELeaderboardType::Local || type == ELeaderboardType::Global);
    Require(limit > 0);
    minScore = std::max(minScore, 1);  // players without points are not ranked
    limit = std::min(limit, maxRankedPlayers);

    const auto rows = isHallOfFame
                          ? call.store.Run(
                                "SELECT document FROM accounts WHERE hall_of_fame_score > 0 AND "
                                "hall_of_fame_score BETWEEN ? AND ? ORDER BY hall_of_fame_score DESC, rowid LIMIT ?",
                                {minScore, maxScore, limit})
                          : call.store.Run(
                                "SELECT document FROM accounts WHERE score BETWEEN ? AND ? "
                                "ORDER BY score DESC, rowid LIMIT ?",
                                {minScore, maxScore, limit});
    BackendPlayerScoreList ranking;
    for (const Store::Row& row : rows) {
        ranking.value.push_back(ToBackendScore(call, call.Peek(row.Text(0))));
        ranking.value.back().board = board;
    }
    return ranking;
}

// The body has the leaderboard, the country and the number of players.
BackendPlayerScoreList GetTopPlayers(Call& call, const BackendStringList& body) {
    Require(body.value.size() == 3);
    return RankPlayers(call, body.value[0], 1, std::numeric_limits<int>::max(), ParseInt(body.value[2]));
}

BackendPlayerScoreList GetPlayersByScore(Call& call, const BackendLeaderboardSettings& body) {
    return RankPlayers(call, body.board, ParseInt(body.min), ParseInt(body.max), body.limit);
}

}

void BindRankings(Handlers& handlers) {
    handlers.Bind(routes.getTopPlayerList, GetTopPlayers);
    handlers.Bind(routes.getPlayerListByScore, GetPlayersByScore);
}

}
