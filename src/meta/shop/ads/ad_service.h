#pragma once

#include <memory>
#include <string>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "platform/rewarded_video.h"

namespace quintara::meta {

class AdPlayer;

// Rewarded videos for the screens of the game. It also keeps the map's ad chest and the shop's ad offers fresh: when
// the next of them is due it asks the backend for them. Should the answer leave one due, the next requests wait longer
// and longer.
class AdService : public core::IService {
public:
    explicit AdService(std::shared_ptr<platform::IIronSourceSdkService> network);

    bool AreAdsAvailable(platform::AdPlacementId placement) const;
    std::string GetAvailabilityError(platform::AdPlacementId placement) const;  // empty when there is an ad
    std::unique_ptr<AdPlayer> CreatePlayer(platform::AdPlacementId placement) const;

    // How many seconds an ad has left when the game comes back while it plays; 0 or less: no limit.
    int GetBackgroundTimeout() const { return backgroundTimeout; }
    void SetBackgroundTimeout(int seconds) { backgroundTimeout = seconds; }

    // An ad whose end the ad network never reported is rewarded all the same, but only this often.
    void ResetErrorRewards() { errorRewardsLeft = 2; }
    bool TryConsumeErrorHandleReward() { return --errorRewardsLeft >= 0; }

    core::AnchoredBool AdUpdatingEnabled{true};  // not while an ad is presented

private:
    void RefreshRewards();

    std::shared_ptr<platform::IIronSourceSdkService> network;
    int backgroundTimeout = 3;
    int errorRewardsLeft = 2;
    double nextRefreshAt = 0;  // in seconds since the start
    double refreshDelay = 0;   // from the last request to the next
};

}
