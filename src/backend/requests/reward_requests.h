#pragma once

#include <memory>
#include <string>

#include "backend/shared/match_records.h"
#include "engine/promise.h"
#include "player/shared/reward.h"

namespace quintara::match {
struct MatchResultVO;
}

// The requests that collect rewards. Each reward is also announced by RewardsReceivedSignal.
namespace quintara::backend {

namespace CollectAchievementRewardBackendRequest {
engine::Promise<> SendRequest(player::EPlayerStatTypes stat, bool withIndicator);
}

namespace CollectFriendBonusBackendRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(bool withIndicator);
}

namespace CollectIdleRewardBackendRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(bool withIndicator);
}

namespace CollectWinCountRewardBackendRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(bool withIndicator);
}

// The condition of the reward is that of the current content of the slot, even if the answer replaces it.
namespace CollectMapRewardBackendRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(const player::MapSlot& slot, bool withIndicator);
}

// Places the reward chest of a season on the map, and schedules the transition that shows it.
namespace GenerateEndgameRewardRequest {
engine::Promise<> SendRequest(const std::string& seasonId, bool withIndicator);
}

namespace GetMatchRewardBackendRequest {
engine::Promise<std::shared_ptr<player::MatchReward>> SendRequest(const std::string& matchId,
                                                                  match::EMatchTypes matchType, bool withIndicator);
}

// Must be called while the match context is still installed.
BackendOfflineMatchResult ToOfflineMatchReport(const match::MatchResultVO& result, match::EMatchTypes matchType);

// Reports an offline match, which no server has observed. The caller handles a failure.
namespace GetOfflineMatchRewardBackendRequest {
engine::Promise<std::shared_ptr<player::MatchReward>> SendRequest(const BackendOfflineMatchResult& report,
                                                                  match::EMatchTypes matchType, bool withIndicator);
}

}
