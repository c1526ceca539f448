#pragma once

#include <optional>
#include <set>
#include <string>

#include "engine/callback_list.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// Rewarded videos. The stand-in shows a countdown of three seconds, then gives the reward and closes. If the player
// closes it earlier, there is no reward.
class RewardedAds : public StandIn {
public:
    struct Placement {
        int rewardAmount = 0;
        std::string rewardName, name;
    };

    void Init(const std::string& appKey);
    void SetHasVideo(bool value);
    bool IsVideoAvailable() const { return isInitialized && hasVideo && !isPlaying; }
    bool IsPlacementCapped(const std::string& placement) const { return cappedPlacements.contains(placement); }
    void ShowVideo(const std::string& placement);

    engine::CallbackList<> OnOpened, OnStarted, OnEnded, OnClosed;
    engine::CallbackList<bool> OnAvailabilityChanged;
    engine::CallbackList<const Placement&> OnRewarded;
    engine::CallbackList<const ServiceError&> OnShowFailed;

    // Values that the game has set.
    std::string userId;
    bool hasConsent = false, isApplicationPaused = false;

    std::set<std::string> cappedPlacements;
    std::optional<ServiceError> failure;  // if set, `ShowVideo` fails with it
    bool rewardsAfterClosing = false;
    bool isSilent = false;  // if true, `ShowVideo` never raises an event

private:
    void Open(const std::string& placement);
    void Finish(const std::string& placement);
    void Close();

    bool isInitialized = false, hasVideo = true, isPlaying = false;
};

}
