#pragma once

#include <memory>

#include "app/services/timer_service.h"
#include "engine/callback_list.h"
#include "engine/time.h"
#include "platform/rewarded_video.h"

namespace quintara::meta {

enum class EAdResults { None, Succeeded, ErrorOccured, NotRewarded, NotAvailable, Declined };

// Plays one rewarded video, and makes one result of what the ad network reports of it and of the game's trips to the
// background. A video that never appears, or whose end is never reported after such a trip, ends by a time-out.
class AdPlayer : public virtual engine::Living {
public:
    AdPlayer(platform::AdPlacementId placement, std::shared_ptr<platform::IIronSourceSdkService> network,
             int backgroundTimeout);

    bool IsPlayable() const { return network->IsAdAvailableForPlacement(placement); }
    bool IsPlaying() const { return isPlaying; }
    void Play();
    void StopPlayback();  // without a result

    engine::CallbackList<> OnPlaybackStarted;
    engine::CallbackList<EAdResults> OnPlaybackFinished;
    engine::CallbackList<const platform::AdPlaybackError&> OnErrorOccured;  // before the result ErrorOccured

private:
    void OnVideoOpened() { Clear(silenceTimer); }
    void OnVideoRewarded(const platform::AdPlacementRewardInformation&);
    void OnAdClosed();
    void OnVideoFailed(const platform::AdPlaybackError& error);
    void OnApplicationPauseChanged(bool isPaused);
    void HandleSilence();
    void HandleTimeout();
    void FinishAd();
    void Clear(app::TimerHandle& timer);

    const platform::AdPlacementId placement;
    const std::shared_ptr<platform::IIronSourceSdkService> network;
    const int backgroundTimeout;
    bool isPlaying = false, isRewarded = false;
    engine::DateTime playTime;
    app::TimerHandle silenceTimer, rewardTimer, backgroundTimer;
};

}
