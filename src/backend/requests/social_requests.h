#pragma once

#include <memory>
#include <string>
#include <vector>

#include "backend/shared/reward_records.h"
#include "engine/promise.h"
#include "player/player_profile.h"
#include "player/shared/friend.h"

// Requests about friends, profiles, rankings and messages. Failures are only logged, without a popup.
namespace quintara::backend {

// Adds the friend to the user's friends unless there is already one with that tag.
namespace AddFriendBackendRequest {
engine::Promise<std::shared_ptr<player::Friend>> SendRequest(const std::string& targetUserTag,
                                                             const std::string& targetUserToken, bool withIndicator);
}

namespace RemoveFriendRequest {
engine::Promise<> SendRequest(const std::string& friendTag, bool withIndicator);
}

namespace GetFriendListBackendRequest {
engine::Promise<> SendRequest(bool withIndicator);
}

// The caller applies the answer.
namespace AddFacebookFriendsBackendRequest {
engine::Promise<BackendFriendList> SendRequest(const std::vector<std::string>& facebookIds, bool withIndicator);
}

// Only the id at the social network is sent.
namespace UpdatePublicProfileBackendRequest {
engine::Promise<> SendRequest(const player::Friend& publicProfile, bool withIndicator);
}

namespace GetPublicProfileBackendRequest {
engine::Promise<player::PublicPlayerProfile> SendRequest(const std::string& userTag, bool withIndicator);
}

namespace GetTopPlayerListBackendRequest {
engine::Promise<std::vector<std::shared_ptr<player::PlayerScore>>> SendRequest(player::ELeaderboardType board,
                                                                               const std::string& country, int limit,
                                                                               bool withIndicator);
}

namespace GetPlayerListByScoreRangeRequest {
engine::Promise<std::vector<std::shared_ptr<player::PlayerScore>>> SendRequest(
    const player::LeaderboardSettings& settings, bool withIndicator);
}

// If the message has a reward, the answer contains it and the caller applies it. Otherwise the answer is empty.
namespace ReadMessageBackendRequest {
engine::Promise<BackendRewardResult> SendRequest(const std::string& messageId, bool withIndicator);
}

}
