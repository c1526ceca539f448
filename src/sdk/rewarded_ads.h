#pragma once

#include <optional>
#include <set>
#include <string>

#include "engine/callback_list.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// Rewarded videos. A placeholder counts down three seconds, rewards and closes; closing it earlier gives nothing.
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

    // What the game has told.
    std::string userId;
    bool hasConsent = false, isApplicationPaused = false;

    std::set<std::string> cappedPlacements;
    std::optional<ServiceError> failure;  // of ShowVideo
    bool rewardsAfterClosing = false;
    bool isSilent = false;  // ShowVideo has no answer

private:
    void Open(const std::string& placement);
    void Finish(const std::string& placement);
    void Close();

    bool isInitialized = false, hasVideo = true, isPlaying = false;
};

}
