#pragma once

#include <memory>

#include "app/services/timer_service.h"
#include "engine/callback_list.h"
#include "engine/time.h"
#include "meta/shop/ads/rewarded_video.h"

namespace quintara::meta {

enum class EAdResults { None, Succeeded, ErrorOccured, NotRewarded, NotAvailable, Declined };

// Plays one rewarded video and reports a single result. It combines the callbacks of the ad network with the game's
// pauses in the background. Timers end the playback if the video never appears, or if its end is never reported after
// such a pause.
class AdPlayer : public virtual engine::Living {
public:
    AdPlayer(AdPlacementId placement, std::shared_ptr<IIronSourceSdkService> network, int backgroundTimeout);

    bool IsPlayable() const { return network->IsAdAvailableForPlacement(placement); }
    bool IsPlaying() const { return isPlaying; }
    void Play();
    void StopPlayback();  // reports no result

    engine::CallbackList<> OnPlaybackStarted;
    engine::CallbackList<EAdResults> OnPlaybackFinished;
    // Called before `OnPlaybackFinished` with ErrorOccured.
    engine::CallbackList<const AdPlaybackError&> OnErrorOccured;

private:
    void OnVideoOpened() { Clear(silenceTimer); }
    void OnVideoRewarded(const AdPlacementRewardInformation&);
    void OnAdClosed();
    void OnVideoFailed(const AdPlaybackError& error);
    void OnApplicationPauseChanged(bool isPaused);
    void HandleSilence();
    void HandleTimeout();
    void FinishAd();
    void Clear(app::TimerHandle& timer);

    const AdPlacementId placement;
    const std::shared_ptr<IIronSourceSdkService> network;
    const int backgroundTimeout;
    bool isPlaying = false, isRewarded = false;
    engine::DateTime playTime;
    app::TimerHandle silenceTimer, rewardTimer, backgroundTimer;
};

}
