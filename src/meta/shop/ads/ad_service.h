#pragma once

#include <memory>
#include <string>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "meta/shop/ads/rewarded_video.h"

namespace quintara::meta {

class AdPlayer;

// Provides rewarded videos to the screens of the game. It also requests the map's next ad chest and the shop's next ad
// offers from the backend when they are due. If one is still due after the answer, the delay between requests grows.
class AdService : public core::IService {
public:
    explicit AdService(std::shared_ptr<IIronSourceSdkService> network);

    bool AreAdsAvailable(AdPlacementId placement) const;
    std::string GetAvailabilityError(AdPlacementId placement) const;  // empty if an ad is available
    std::unique_ptr<AdPlayer> CreatePlayer(AdPlacementId placement) const;

    // When the game returns from the background while an ad plays, the ad must end within this many seconds. 0 or less
    // means no limit.
    int GetBackgroundTimeout() const { return backgroundTimeout; }
    void SetBackgroundTimeout(int seconds) { backgroundTimeout = seconds; }

    // Resets how many ads may still be rewarded although the ad network never reported their end.
    void ResetErrorRewards() { errorRewardsLeft = 2; }
    bool TryConsumeErrorHandleReward() { return --errorRewardsLeft >= 0; }

    core::AnchoredBool AdUpdatingEnabled{true};  // an ad that is being presented turns it off

private:
    void RefreshRewards();

    std::shared_ptr<IIronSourceSdkService> network;
    int backgroundTimeout = 3;
    int errorRewardsLeft = 2;
    double nextRefreshAt = 0;  // in seconds since the start
    double refreshDelay = 0;   // seconds between the last request and the next one
};

}
