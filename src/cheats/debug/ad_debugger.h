#pragma once

#include "engine/component.h"
#include "engine/promise.h"
#include "meta/shop/ads/rewarded_video.h"

namespace quintara::cheats {

// For developers: plays ads with the settings below, and controls the stand-in of the ad network.
class AdDebugger : public engine::Component {
public:
    static void Describe(engine::Description<AdDebugger>& d);

    void PlayAd();            // the dialog closes `hideDelay` after the ad's end
    void PlayRewardedAd();    // grants the player's first ad offer
    void PlayQuestAdBonus();  // for the first quest on the map

    void ApplyAvailability();
    void ThrowError();
    void SetPremiumScore();
    void UpdateUser();

private:
    engine::Promise<> HideDelay() const;

    meta::AdPlacementId placementId = meta::AdPlacementId::shop;
    float hideDelay = 1;  // in seconds
    bool animatedHide = true;
    bool adsAvailable = true, adsRewarded = true;
    int premiumScore = 0;
    int errorCode = 520;  // 520: no internet, 524: limit reached, 526: daily cap
};

}
