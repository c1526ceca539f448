/*
 * Checks the events around a rewarded video and their order as one line of words. The fixture
 * listens to the ad signals and to the service's callbacks and appends a word per event to a
 * shared string. Ask and Wait return that string and empty it, so an expectation covers what
 * happened since the last one. The last test attaches the same callbacks to a mock service.
 */
#include "meta/shop/ads/rewarded_video.h"

#include "meta/shop/ads/ad_signals.h"
#include "platform/platform_world.h"
#include "sdk/rewarded_ads.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;

class RewardedVideoTest : public platform::PlatformTest {
protected:
    RewardedVideoTest() {
        const auto note = [this](AdPlacementId, AdViewAction action) { heard += engine::EnumName(action) + " "; };
        GetSignal<AdRequestedSignal>().AddListener(note);
        GetSignal<AdPlayedSignal>().AddListener(note);
        ListenTo(ads);
    }

    void ListenTo(IIronSourceSdkService& service) {
        service.OnRewardedVideoAdOpened.Add([this] { heard += "opened "; });
        service.OnRewardedVideoAdStarted.Add([this] { heard += "started "; });
        service.OnRewardedVideoAdEnded.Add([this] { heard += "ended "; });
        service.OnRewardedVideoAdClosed.Add([this] { heard += "closed "; });
        service.OnRewardedVideoAdRewarded.Add([this](const auto& reward) { heard += reward.PlacementId + " "; });
        service.OnRewardedVideoAdFailed.Add(
            [this](const auto& error) { heard += engine::Format("{0} ", error.ErrorCode); });
    }
    // Availability is asked first, because that call is what adds "request" and "fill" to the
    // string. Without an error the text ends in a blank, as in "request fill True ".
    std::string Ask(AdPlacementId placement) {
        const bool isAvailable = ads.IsAdAvailableForPlacement(placement);
        return engine::Format("{0}{1} {2}", std::exchange(heard, ""), isAvailable, ads.GetAvailabilityError(placement));
    }
    // Forty frames of 0.1 seconds make 4 seconds, enough for a whole video and its reward.
    std::string Wait() {
        devices.Frames(40, 0.1);
        return std::exchange(heard, "");
    }

    IIronSourceSdkService& ads = *GetService<IIronSourceSdkService>();
    sdk::RewardedAds& network = The<sdk::RewardedAds>();
    std::string heard;
};

TEST_F(RewardedVideoTest, SaysWhyThereIsNoAd) {
    EXPECT_EQ(Ask(AdPlacementId::shop), "request False NotInitialized");
    devices.Login();
    // The cap belongs to a placement: shop still gets an ad while quest_boost is refused.
    network.cappedPlacements = {"quest_boost"};
    EXPECT_EQ(Ask(AdPlacementId::shop), "request fill True ");
    EXPECT_EQ(Ask(AdPlacementId::quest_boost), "request False placementCapped");
    network.SetHasVideo(false);
    EXPECT_EQ(Ask(AdPlacementId::shop), "request False isRewardedVideoAvailable=false");
}

TEST_F(RewardedVideoTest, OnlyAnAdThatRanToItsEndRewards) {
    devices.Login();
    ads.PlayAd(AdPlacementId::shop);
    EXPECT_EQ(Wait(), "played opened started ended shop closed ");
    EXPECT_EQ(SheetTitle(), "");

    ads.PlayAd(AdPlacementId::shop);
    // After 2.8 seconds the video is still running, so closing its sheet brings "closed" without
    // "ended" and without a reward.
    devices.Frames(28, 0.1);
    CloseSheet();
    EXPECT_EQ(Wait(), "played opened started closed ");

    // The reward may also follow the closing, so "closed" alone does not mean that there is none.
    network.rewardsAfterClosing = true;
    ads.PlayAd(AdPlacementId::main_menu);
    EXPECT_EQ(Wait(), "played opened started ended closed main_menu ");

    // The failure takes the place of the opening: after "played" comes the error code and nothing
    // else.
    network.failure = {7, "broken"};
    ads.PlayAd(AdPlacementId::shop);
    EXPECT_EQ(Wait(), "played 7 ");
}

TEST_F(RewardedVideoTest, TheMockRewardsAfterItsDialogUnlessItIsToldToFail) {
    auto& screen = engine::NewObject("Dialogs");
    screen.Add<engine::Canvas>();
    engine::FromJson(screen.Add<ui::DialogController>(), R"({"dialogProvider": "dialogs/all"})");
    devices.Frames(1);
    IronSourceSdkMockService mock;
    ListenTo(mock);
    mock.PlayAd(AdPlacementId::shop);
    EXPECT_EQ(Wait(), "closed main_menu ");
    mock.PlayAd(AdPlacementId::shop);
    // Dispatched before a frame has passed since PlayAd. The error replaces both the closing and
    // the reward.
    The<IronSourceSdkMockService::Switches>().ThrowErrorSignal.Dispatch(5);
    EXPECT_EQ(Wait(), "5 ");
}

}
}
