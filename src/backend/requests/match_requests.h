#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/promise.h"

namespace quintara::player {
class MatchData;
}

// Played matches with their replays, and reports about the match that is being played.
namespace quintara::backend {

// Rejected with a ParseReplayException when the match cannot be read.
namespace GetMatchBackendRequest {
engine::Promise<std::shared_ptr<player::MatchData>> SendRequest(const std::string& matchId, const std::string& version,
                                                                bool withIndicator);
}

namespace GetPopularMatchesRequest {
engine::Promise<std::vector<std::shared_ptr<player::MatchData>>> SendRequest(bool withIndicator);
}

namespace GetRecentMatchesRequest {
engine::Promise<std::vector<std::shared_ptr<player::MatchData>>> SendRequest(bool withIndicator);
}

namespace AddMatchReplayDataRequest {
engine::Promise<> SendRequest(const player::MatchData& match, bool withIndicator);
}

namespace MatchWatchedRequest {
engine::Promise<> SendRequest(const std::string& matchId, bool withIndicator);
}

namespace LeftMatchBackendRequest {
engine::Promise<> SendRequest(bool withIndicator);
}

// Ends the matchmaking.
namespace AbortMatchRequest {
engine::Promise<> SendRequest();
}

// The damage is a share of the boss's hit points.
namespace UpdateBossDamageBackendRequest {
engine::Promise<> SendRequest(float damage, bool withIndicator);
}

}
