#pragma once

#include <memory>
#include <vector>

#include "backend/shared/reward_records.h"
#include "player/shared/iap_records.h"
#include "player/shared/reward.h"

namespace quintara::player {
class MatchData;
class PublicProfile;
struct User;
class Clan;
}

namespace quintara::backend {

struct UserUpdateHandle {
    int id = 0;
};

// The answer to a reported store purchase.
struct IAPResponse {
    bool testPayment = false;
    std::vector<player::IAPResult> iapResultList;  // one per product
};

// Applies the backend's answers to the player's data.
//
// The game often changes the user before the backend has confirmed it, so the answer to an older request may contain an
// outdated user. Therefore, each request that changes the user takes a handle when it is sent. The user in its answer
// is only applied if no later request has taken a handle. If all later ones fail, the game asks for the user. The rest
// of the answer, such as rewards, is always applied. UnsavedChoices protect what is changed by requests whose answer
// holds no user.
namespace BackendResponseHandler {

UserUpdateHandle RegisterUserUpdate();

// Returns the local user. A record without an id leaves the user as it is.
player::User& HandleBackendUser(UserUpdateHandle handle, const BackendUser& record);

// These apply the user, and announce the result by RewardsReceivedSignal and MatchRewardReceivedSignal.
std::shared_ptr<player::Reward> HandleBackendReward(UserUpdateHandle handle, player::EConditionType condition,
                                                    const BackendRewardResult& result,
                                                    std::vector<player::RewardDetail> details = {});
std::shared_ptr<player::MatchReward> HandleBackendMatchReward(UserUpdateHandle handle, const BackendMatchReward& answer,
                                                              match::EMatchTypes matchType);
IAPResponse HandleBackendIAPResponse(UserUpdateHandle handle, const BackendIAPResponse& answer);

void HandleBackendFriendList(const BackendFriendList& answer);  // an empty list is ignored
std::shared_ptr<player::PublicProfile> HandleBackendPublicProfile(const BackendPublicProfile& record);

// The player's own clan is updated in place, unless the record is older than what the game knows. Any other record
// gives a new clan that is not stored, also that of a clan which the player has left since the request.
std::shared_ptr<player::Clan> HandleBackendClan(const BackendClan& record, bool isPlayerClan, bool createClan);
std::vector<std::shared_ptr<player::Clan>> HandleBackendClanList(const BackendClanList& answer);

// Matches that cannot be read are left out.
std::vector<std::shared_ptr<player::MatchData>> HandleBackendMatchList(const std::vector<BackendMatch>& matches);

}

}
