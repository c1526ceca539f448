#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "backend/shared/match_records.h"
#include "engine/promise.h"

namespace quintara::match {
struct MatchResultVO;
}
namespace quintara::player {
class MatchData;
}

// Requests for played matches with their replays, and reports about the current match.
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

// Uploads a replay. A failed upload is repeated, also after a restart, until the server has accepted or refused it.
namespace AddMatchReplayDataRequest {
void SendRequest(const player::MatchData& match);  // does nothing without a replay
void SendStored();                                 // after a login
}

namespace MatchWatchedRequest {
engine::Promise<> SendRequest(const std::string& matchId, bool withIndicator);
}

namespace LeftMatchBackendRequest {
engine::Promise<> SendRequest(bool withIndicator);
}

BackendMatchResult ToBackendMatchResult(const match::MatchResultVO& result);

// The result of the last online match on the current server, which is stored on the device in case the game could not
// report it to the room. The request for the match's reward and each login contain it. The server accepts it only once.
namespace LastMatchResult {
void Keep(const match::MatchResultVO& result, const std::string& matchId);
// Until there is a result: the match goes on without a room, and whoever closes the game now has left it.
void KeepRunning(const std::string& matchId);
std::optional<BackendMatchResult> Find();
}

// Ends the matchmaking.
namespace AbortMatchRequest {
engine::Promise<> SendRequest();
}

// The damage is a fraction of the boss's hit points.
namespace UpdateBossDamageBackendRequest {
engine::Promise<> SendRequest(float damage, bool withIndicator);
}

}
