/*
 * Plays one rewarded video at a time and turns the ad network's events into a single result. Play
 * attaches the listeners and starts a timer, and the ad then ends through a close, a failure or a
 * timeout. Those paths meet in StopPlayback, which detaches everything before the result is
 * reported. The reward event only sets isRewarded, and FinishAd reads that flag at the end. Three
 * timers cover the cases in which an expected event is late or missing.
 */
#include "meta/shop/ads/ad_player.h"

#include "app/context/application_signals.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/shop/ads/ad_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

static auto& PlayerLog() { return core::Logger<AdPlayer>(); }

static app::TimerHandle StartTimer(engine::Callback<> callback, float seconds) {
    return app::TimerService::Instance()->AddTimer(std::move(callback), seconds);
}

// A backgroundTimeout of 0 or less turns off the timer that starts on the return from the
// background.
AdPlayer::AdPlayer(AdPlacementId placement, std::shared_ptr<IIronSourceSdkService> network, int backgroundTimeout)
    : placement(placement),
      network(std::move(network)),
      backgroundTimeout(backgroundTimeout) {}

void AdPlayer::Play() {
    constexpr float longestSilence = 10;
    if (isPlaying) return;
    PlayerLog().LogDebug("Playing ad");
    isPlaying = true;
    // HandleTimeout later measures from this moment how long the video may have been watched.
    playTime = engine::The<engine::Clock>().UtcNow();
    // The flag, the listeners and the timer are all in place before PlayAd. If the network reports
    // a failure within that call, OnVideoFailed can already handle it.
    network->OnRewardedVideoAdOpened.Add(Bind<&AdPlayer::OnVideoOpened>(this));
    network->OnRewardedVideoAdClosed.Add(Bind<&AdPlayer::OnAdClosed>(this));
    network->OnRewardedVideoAdRewarded.Add(Bind<&AdPlayer::OnVideoRewarded>(this));
    network->OnRewardedVideoAdFailed.Add(Bind<&AdPlayer::OnVideoFailed>(this));
    GetSignal<app::ApplicationPauseChangedSignal>().AddListener(Bind<&AdPlayer::OnApplicationPauseChanged>(this));
    silenceTimer = StartTimer(Bind<&AdPlayer::HandleSilence>(this), longestSilence);
    network->PlayAd(placement);
    OnPlaybackStarted();
}

void AdPlayer::StopPlayback() {
    // Clearing the flag first makes a second call do nothing, so listeners are removed once for
    // each Play. It also lets OnPlaybackFinished start a new ad, because isPlaying is false by
    // then.
    if (!std::exchange(isPlaying, false)) return;
    GetSignal<app::ApplicationPauseChangedSignal>().RemoveListener(Bind<&AdPlayer::OnApplicationPauseChanged>(this));
    network->OnRewardedVideoAdOpened.Remove(Bind<&AdPlayer::OnVideoOpened>(this));
    network->OnRewardedVideoAdClosed.Remove(Bind<&AdPlayer::OnAdClosed>(this));
    network->OnRewardedVideoAdRewarded.Remove(Bind<&AdPlayer::OnVideoRewarded>(this));
    network->OnRewardedVideoAdFailed.Remove(Bind<&AdPlayer::OnVideoFailed>(this));
    for (app::TimerHandle* const timer : {&silenceTimer, &rewardTimer, &backgroundTimer}) Clear(*timer);
}

void AdPlayer::OnVideoRewarded(const AdPlacementRewardInformation&) {
    PlayerLog().LogDebug("Video ad rewarded for placement {0}", placement);
    // Does not end the ad, since the video may still be open. The close or a timeout does that.
    isRewarded = true;
}

// The ad network may report the reward shortly after the close, so this waits for it.
void AdPlayer::OnAdClosed() {
    Clear(silenceTimer);
    Clear(backgroundTimer);
    if (isRewarded) return FinishAd();
    PlayerLog().LogWarning("Closed Video ad not rewarded yet, waiting 250ms");
    // A repeated close event restarts the wait instead of leaving two timers running. If the
    // reward arrives within the 250 ms, FinishAd finds the flag set and reports success.
    Clear(rewardTimer);
    rewardTimer = StartTimer(Bind<&AdPlayer::FinishAd>(this), 0.25f);
}

void AdPlayer::OnVideoFailed(const AdPlaybackError& error) {
    if (!isPlaying) return;
    PlayerLog().LogError("Video ad failed for placement {0}, error: {1} - {2} - {3}", placement, error.Code,
                         error.ErrorCode, error.Description);
    // Playback is stopped before the callbacks, so a late event from the network cannot produce a
    // second result.
    StopPlayback();
    OnErrorOccured(error);
    OnPlaybackFinished(EAdResults::ErrorOccured);
}

// The game returns from the background when the video has closed. The ad network should report that at about the same
// time. In case it never does, a timer ends the ad.
void AdPlayer::OnApplicationPauseChanged(bool isPaused) {
    if (!isPlaying || backgroundTimeout <= 0) return;
    if (isPaused && backgroundTimer) {
        PlayerLog().LogWarning(
            "Returning to background but timeout already running! Possibly due to system-interruption. Killing timeout "
            "until app focused again.");
    }
    // Time in the background does not count: leaving the game drops the timer, and the next return
    // starts it again with the full length.
    if (isPaused) return Clear(backgroundTimer);
    // A second report of the same return must not extend the running timer.
    if (backgroundTimer) return;
    PlayerLog().LogDebug("Returned from background but ad is still playing. Setting safety timeout of {0}s.",
                         backgroundTimeout);
    backgroundTimer = StartTimer(Bind<&AdPlayer::HandleTimeout>(this), static_cast<float>(backgroundTimeout));
}

void AdPlayer::HandleSilence() {
    PlayerLog().LogError("The ad network has not answered for placement {0}", placement);
    FinishAd();
}

void AdPlayer::HandleTimeout() {
    constexpr double shortestVideo = 14.5;
    // The timer has just fired, so its handle is dropped here.
    backgroundTimer = {};
    // The timer started on the return to the game, so its length is taken off to get the time from
    // Play to that return. With a timeout of 5, a return after 20 seconds fires at 25 and counts
    // as 20, which is enough. A return after 12 seconds counts as 12, which is not.
    const double watched = (engine::The<engine::Clock>().UtcNow() - playTime).TotalSeconds() - backgroundTimeout;
    // The order of the conditions matters: the service is asked, and an error reward possibly used
    // up, only if the video ran long enough and no reward has come.
    if (watched >= shortestVideo && !isRewarded) isRewarded = GetService<AdService>()->TryConsumeErrorHandleReward();
    PlayerLog().LogError("Video Ad timeout ({0}s) triggered! Forcing FinishAd {1}", backgroundTimeout,
                         isRewarded ? "with reward" : "without reward");
    FinishAd();
}

void AdPlayer::FinishAd() {
    // A timer or a late close may arrive after the ad has ended, and the result must be reported
    // only once.
    if (!isPlaying) return;
    StopPlayback();
    PlayerLog().LogDebug("Finished Video ad for placement {0}: {1}", placement,
                         isRewarded ? "Video ad was watched completely, giving reward"
                                    : "Video ad did not end correctly, not giving rewards");
    OnPlaybackFinished(isRewarded ? EAdResults::Succeeded : EAdResults::NotRewarded);
}

// The handle is emptied as it is passed on, so the field never keeps a removed timer. StopPlayback
// also passes timers that were not started, so RemoveTimer has to accept an empty handle.
void AdPlayer::Clear(app::TimerHandle& timer) { app::TimerService::Instance()->RemoveTimer(std::exchange(timer, {})); }

}
