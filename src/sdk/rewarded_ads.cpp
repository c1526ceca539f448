/*
 * Plays the part of a video ad with a countdown sheet. ShowVideo either reports a failure or marks
 * the ad as playing and opens the sheet, which leads to Finish after the countdown or to Close
 * when dismissed.
 */
#include "sdk/rewarded_ads.h"

#include <utility>

#include "sdk/sheet.h"

namespace quintara::sdk {

// The stand-in accepts any key.
void RewardedAds::Init(const std::string&) {
    isInitialized = true;
    Later([this] { OnAvailabilityChanged(hasVideo); });
}

void RewardedAds::SetHasVideo(bool value) {
    // Before Init a change is only stored, since Init reports the current value itself.
    if (std::exchange(hasVideo, value) != value && isInitialized)
        Later([this, value] { OnAvailabilityChanged(value); });
}

void RewardedAds::ShowVideo(const std::string& placement) {
    if (isSilent) return;
    std::optional<ServiceError> error = failure;
    if (!IsVideoAvailable()) error = {1, "There is no video to show"};
    // Checked last, so a cap replaces the other errors.
    if (IsPlacementCapped(placement)) error = {2, "The placement is capped"};
    if (error) return Later([this, error] { OnShowFailed(*error); });
    isPlaying = true;
    Later([this, placement] { Open(placement); });
}

void RewardedAds::Open(const std::string& placement) {
    Sheet::Show({
        .title = Translate("label_ad_sheet"),
        .text = Translate("label_adText_sheet"),
        .countdown = 3,
        .onCountedDown = engine::Bind(this, [this, placement] { Finish(placement); }),
        .onDismissed = engine::Bind<&RewardedAds::Close>(this),
    });
    OnOpened();
    OnStarted();
}

void RewardedAds::Finish(const std::string& placement) {
    const auto reward = [this, placement] { OnRewarded({1, "Reward", placement}); };
    Later([this] { OnEnded(); });
    // The events are queued as ended, rewarded, closed, or with `rewardsAfterClosing` as ended,
    // closed, rewarded.
    if (!rewardsAfterClosing) Later(reward);
    Close();
    if (rewardsAfterClosing) Later(reward);
}

void RewardedAds::Close() {
    isPlaying = false;
    Later([this] { OnClosed(); });
}

}
