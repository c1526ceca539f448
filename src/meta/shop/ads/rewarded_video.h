#pragma once

#include <string>

#include "core/messaging/binding.h"
#include "engine/callback_list.h"
#include "engine/disposable.h"
#include "engine/signal.h"

namespace quintara::player {
struct User;
}

namespace quintara::meta {

enum class AdPlacementId { shop, main_menu, quest_boost };  // the names are those in the ad network

struct AdPlacementRewardInformation {
    int RewardAmount = 0;
    std::string RewardName, PlacementId;
};

struct AdPlaybackError {
    int Code = 0, ErrorCode = 0;
    std::string Description;
};

// Rewarded videos. The events have the order in which the ad network reports them: the reward may come after the ad was
// closed.
class IIronSourceSdkService : public core::IService {
public:
    virtual bool IsAdAvailableForPlacement(AdPlacementId placement) = 0;
    virtual void PlayAd(AdPlacementId placement) = 0;  // does not check whether an ad is available
    virtual std::string GetAvailabilityError(AdPlacementId placement) const = 0;  // empty if an ad is available

    engine::CallbackList<> OnRewardedVideoAdOpened, OnRewardedVideoAdClosed;
    engine::CallbackList<const AdPlacementRewardInformation&> OnRewardedVideoAdRewarded;
    engine::CallbackList<const AdPlaybackError&> OnRewardedVideoAdFailed;
    engine::CallbackList<> OnRewardedVideoAdStarted, OnRewardedVideoAdEnded;
    engine::CallbackList<bool> OnRewardedVideoAvailabilityChanged;
};

// Starts the ad network at the first login. It dispatches AdRequestedSignal and AdPlayedSignal.
class IronSourceSdkService : public IIronSourceSdkService, public engine::IDisposable {
public:
    IronSourceSdkService();

    bool IsAdAvailableForPlacement(AdPlacementId placement) override;
    void PlayAd(AdPlacementId placement) override;
    std::string GetAvailabilityError(AdPlacementId placement) const override;
    void Dispose() override { subscriptions.End(); }

private:
    struct Subscriptions : engine::Living {
        void End() { EndLife(); }
    };

    void Init(const player::User& user);

    bool isInitialized = false;
    Subscriptions subscriptions;  // owns the listeners, so that they end with it
};

// For builds without an ad network: shows AdDummyDialog, and is controlled by the ad debug panel.
class IronSourceSdkMockService : public IIronSourceSdkService, public engine::IDisposable {
public:
    struct Switches {  // engine::The<Switches>()
        engine::Signal<int> ThrowErrorSignal{"IronSourceMock-Error"};
        bool AreAdsAvailable = true, AreAdsRewarded = true;
    };

    IronSourceSdkMockService();

    bool IsAdAvailableForPlacement(AdPlacementId placement) override;
    void PlayAd(AdPlacementId placement) override;
    std::string GetAvailabilityError(AdPlacementId) const override { return "MockService-Error"; }
    void Dispose() override;

private:
    void OnViewCompleted();
    void OnThrowError(int code);

    bool playbackSuccess = false;
};

}
