#pragma once

#include <memory>
#include <string>

#include "engine/promise.h"
#include "meta/rewards/reward.h"

namespace quintara::match {
struct MatchResultVO;
}

// The requests that collect rewards. Each reward is also announced by RewardsReceivedSignal.
namespace quintara::backend {

namespace CollectAchievementRewardBackendRequest {
engine::Promise<> SendRequest(meta::EPlayerStatTypes stat, bool withIndicator);
}

namespace CollectFriendBonusBackendRequest {
engine::Promise<std::shared_ptr<meta::Reward>> SendRequest(bool withIndicator);
}

namespace CollectIdleRewardBackendRequest {
engine::Promise<std::shared_ptr<meta::Reward>> SendRequest(bool withIndicator);
}

namespace CollectWinCountRewardBackendRequest {
engine::Promise<std::shared_ptr<meta::Reward>> SendRequest(bool withIndicator);
}

// The reward gets the condition of what lies on the slot now, whatever the answer puts there.
namespace CollectMapRewardBackendRequest {
engine::Promise<std::shared_ptr<meta::Reward>> SendRequest(const player::MapSlot& slot, bool withIndicator);
}

// Puts the chest of a season on the map, and schedules the map transition that shows it.
namespace GenerateEndgameRewardRequest {
engine::Promise<> SendRequest(const std::string& seasonId, bool withIndicator);
}

namespace GetMatchRewardBackendRequest {
engine::Promise<std::shared_ptr<meta::MatchReward>> SendRequest(const std::string& matchId,
                                                                match::EMatchTypes matchType, bool withIndicator);
}

// Reports a match that no server has seen. A draw must be reported while the match context is installed.
namespace GetOfflineMatchRewardBackendRequest {
engine::Promise<std::shared_ptr<meta::MatchReward>> SendRequest(const match::MatchResultVO& result,
                                                                match::EMatchTypes matchType, bool withIndicator);
}

}
