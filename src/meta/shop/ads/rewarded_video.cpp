/*
 * Offers two versions of the rewarded video service. One forwards calls to the ad SDK and turns
 * the SDK's callbacks into the service's events; the other imitates a video with a dialog and
 * switches. PlayAd returns no result in either: the outcome arrives through the events. The SDK
 * version reports no ad as available until a user has loaded and Init has run.
 */
#include "meta/shop/ads/rewarded_video.h"

#include "app/context/application_signals.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/shop/ads/ad_dummy_dialog.h"
#include "meta/shop/ads/ad_signals.h"
#include "platform/sdk_settings.h"
#include "player/game_state.h"
#include "sdk/rewarded_ads.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::The;

IronSourceSdkService::IronSourceSdkService() {
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(
        Bind(&subscriptions, [this](const player::User& user) { Init(user); }));
    GetSignal<app::ApplicationPauseChangedSignal>().AddListener(
        Bind(&subscriptions, [](bool isPaused) { The<sdk::RewardedAds>().isApplicationPaused = isPaused; }));
}

void IronSourceSdkService::Init(const player::User& user) {
    core::Logger<IronSourceSdkService>().LogDebug("Initializing IronSource for User {0}", user.playerTag);
    auto& network = The<sdk::RewardedAds>();
    network.userId = user.playerId.id;
    network.Init(platform::SdkSettings::Read().adAppKey);
    network.hasConsent = true;
    // The service's own list is bound by reference, so listeners added after Init are reached too.
    network.OnOpened.Add(Bind(&subscriptions, std::cref(OnRewardedVideoAdOpened)));
    network.OnClosed.Add(Bind(&subscriptions, std::cref(OnRewardedVideoAdClosed)));
    network.OnStarted.Add(Bind(&subscriptions, std::cref(OnRewardedVideoAdStarted)));
    network.OnEnded.Add(Bind(&subscriptions, std::cref(OnRewardedVideoAdEnded)));
    network.OnAvailabilityChanged.Add(Bind(&subscriptions, std::cref(OnRewardedVideoAvailabilityChanged)));
    network.OnRewarded.Add(Bind(&subscriptions, [this](const sdk::RewardedAds::Placement& placement) {
        OnRewardedVideoAdRewarded({placement.rewardAmount, placement.rewardName, placement.name});
    }));
    network.OnShowFailed.Add(Bind(&subscriptions, [this](const sdk::ServiceError& error) {
        // The SDK supplies a single number, which fills both Code and ErrorCode.
        // AdPresentationDialog chooses its text by ErrorCode.
        OnRewardedVideoAdFailed({error.code, error.code, error.description});
    }));
    // Set last, so that no ad counts as available before its events are connected.
    isInitialized = true;
}

bool IronSourceSdkService::IsAdAvailableForPlacement(AdPlacementId placement) {
    // The query has side effects: a call for an available ad dispatches two signals, request and
    // fill, and two calls dispatch four. Code that asks repeatedly adds to what the listeners
    // count.
    GetSignal<AdRequestedSignal>().Dispatch(placement, AdViewAction::request);
    if (!GetAvailabilityError(placement).empty()) return false;
    GetSignal<AdRequestedSignal>().Dispatch(placement, AdViewAction::fill);
    return true;
}

std::string IronSourceSdkService::GetAvailabilityError(AdPlacementId placement) const {
    const auto& network = The<sdk::RewardedAds>();
    if (!isInitialized) return "NotInitialized";
    if (!network.IsVideoAvailable()) return "isRewardedVideoAvailable=false";
    // The enumerator's name is sent as the placement name, here and in PlayAd, so renaming an
    // enumerator changes what the network is asked for.
    return network.IsPlacementCapped(engine::EnumName(placement)) ? "placementCapped" : "";
}

void IronSourceSdkService::PlayAd(AdPlacementId placement) {
    // Dispatched before the video is shown, so a video that then fails to appear has been reported
    // as played too.
    GetSignal<AdPlayedSignal>().Dispatch(placement, AdViewAction::played);
    The<sdk::RewardedAds>().ShowVideo(engine::EnumName(placement));
}

IronSourceSdkMockService::IronSourceSdkMockService() {
    The<Switches>().ThrowErrorSignal.AddListener(Bind<&IronSourceSdkMockService::OnThrowError>(this));
}

void IronSourceSdkMockService::Dispose() {
    // The switches are shared and can outlive this service, so the listener must be removed. An
    // equal binding identifies it.
    The<Switches>().ThrowErrorSignal.RemoveListener(Bind<&IronSourceSdkMockService::OnThrowError>(this));
}

// Unlike the SDK version, this dispatches no signals and ignores the placement.
bool IronSourceSdkMockService::IsAdAvailableForPlacement(AdPlacementId) { return The<Switches>().AreAdsAvailable; }

void IronSourceSdkMockService::PlayAd(AdPlacementId placement) {
    // Reset for every video, because an earlier simulated error leaves it false.
    playbackSuccess = true;
    core::Logger<IronSourceSdkMockService>().LogDebug("Playing ad mock for placement {0}", placement);
    const auto context = std::make_shared<AdDummyDialog::Context>();
    context->Callback = Bind<&IronSourceSdkMockService::OnViewCompleted>(this);
    ui::OpenDialog(context);
}

void IronSourceSdkMockService::OnViewCompleted() {
    // Closed comes before rewarded, which exercises the late reward that listeners must cope with.
    OnRewardedVideoAdClosed();
    if (playbackSuccess && The<Switches>().AreAdsRewarded) OnRewardedVideoAdRewarded({1, "DummyReward", "main_menu"});
}

void IronSourceSdkMockService::OnThrowError(int code) {
    // Cleared before the dialog is closed: should closing run OnViewCompleted, that reports the ad
    // as closed but gives no reward, and the failure follows.
    playbackSuccess = false;
    ui::CloseDialog<AdDummyDialog>();
    OnRewardedVideoAdFailed({code, code, "Dummy Error"});
}

}
