/*
 * Plays ad offers from the first button to the last dialog, with an ad network whose behaviour the
 * tests switch. Offer starts a presenter and gathers its results in a string, while the promise it
 * hands out lets a test choose when the reward arrives. Frames are passed by hand, so a step has
 * to leave enough of them for dialogs to open and close. The later tests go round Offer and start
 * from the shop's signal, the ad service or the idle menu.
 */
#include "sdk/rewarded_ads.h"
#include "engine/ui/input/button.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/ads/ad_presentation_dialog.h"
#include "meta/shop/ads/ad_reward_presenter.h"
#include "meta/shop/ads/ad_service.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/shop_signals.h"
#include "platform/platform_world.h"
#include "player/shared/reward.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::meta {
namespace {

using engine::The;

// A player in the menu, who is asked to watch a video for a reward.
class RewardedAdsTest : public platform::PlatformTest {
protected:
    RewardedAdsTest() {
        auto& screen = engine::NewObject("Dialogs");
        screen.Add<engine::Canvas>();
        engine::FromJson(screen.Add<ui::DialogController>(), R"({"dialogProvider": "dialogs/all"})");
        controller = screen.Get<ui::DialogController>();
        devices.Login();
    }

    // Brings an offer up to its dialog. The presenter calls the lambda when it wants the reward,
    // which is counted and answered with a copy of the promise. The copies share their outcome, so
    // a later Resolve on the member reaches the presenter.
    void Offer() {
        const auto ad = std::make_shared<AdRewardPresenter>(AdPlacementId::main_menu, [this] {
            ++requests;
            return answer;
        });
        ad->OnDone.Add([this](EAdResults result, const std::shared_ptr<player::Reward>& reward) {
            // Adds "Succeeded with reward " or "Declined ", so the string shows how many results
            // came and whether a reward was attached.
            results += engine::EnumName(result) + (reward ? " with reward " : " ");
        });
        ad->Start();
        devices.Frames(60);
    }
    // Searches the foreground dialog alone, so a button of the same name in a dialog underneath is
    // not pressed. FAIL leaves this method but not the test, which goes on.
    void TapButton(const char* name) {
        for (auto* button : controller->GetForegroundDialog()->Object().GetAllBelow<engine::Button>()) {
            if (button->Object().name == name) return Tap(button->Object());
        }
        FAIL() << "there is no button " << name;
    }
    void Back() {
        core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
        devices.Frames(30);
    }
    void Watch() {
        TapButton("Watch");
        devices.Frames(200);
    }

    engine::Ref<ui::DialogController> controller;
    sdk::RewardedAds& network = The<sdk::RewardedAds>();
    engine::Promise<std::shared_ptr<player::Reward>> answer;
    int requests = 0;
    std::string results;
};

TEST_F(RewardedAdsTest, AWatchedAdPaysOnceAndShowsItsReward) {
    Offer();
    Watch();
    // Another 200 frames pass without an answer: the presenter must neither ask again nor report a
    // result while the request is pending.
    devices.Frames(200);
    EXPECT_EQ(requests, 1);
    EXPECT_EQ(results, "");
    answer.Resolve(std::make_shared<player::Reward>());
    devices.Frames(10);
    EXPECT_TRUE(controller->IsDialogOpen<RewardsDialog>());
    const auto& adScreen = controller->GetDialog(engine::TypeKey::Of<AdPresentationDialog>(), false)->Object();
    EXPECT_LT(adScreen.Find("Stage")->Get<engine::CanvasGroup>()->Alpha(), 0.5f) << "it shines through the reward";
    // Checked at the moment the rewards dialog closes. Afterwards both dialogs are gone, and a
    // brief return of the ad's screen would go unnoticed.
    core::GlobalContext::GetSignal<ui::DialogClosedSignal>().AddListener([this](engine::TypeKey dialog) {
        EXPECT_FALSE(dialog == engine::TypeKey::Of<RewardsDialog>() && controller->IsDialogOpen<AdPresentationDialog>())
            << "the ad's screen is seen again";
    });
    // The limit of eight makes a dialog that stays open fail the checks below instead of hanging
    // the test.
    for (int taps = 0; taps < 8 && controller->IsDialogOpen<RewardsDialog>(); ++taps) Back();
    EXPECT_EQ(results, "Succeeded with reward ");
    EXPECT_THAT(controller->GetOpenDialogs(), testing::IsEmpty());
}

// However a video ends: the screen and the sound are free again, and the player may try once more.
TEST_F(RewardedAdsTest, AnAdWithoutRewardLeavesNothingBehind) {
    // Prepare sets the network's switches before the offer, and play acts as the player
    // afterwards. In the fifth case the network does not report how the video ended, so 620 more
    // frames pass before the dialog's Ok is pressed. In the last one all dialogs are closed from
    // outside, without a button.
    const struct {
        std::string result;
        std::function<void()> prepare, play;
    } cases[] = {
        {"Declined ", [] {}, [&] { Back(); }},
        {"NotAvailable ", [&] { network.SetHasVideo(false); }, [&] { Back(); }},
        {"ErrorOccured ",
         [&] {
             network.failure = {526, "Daily cap"};
         },
         [&] { Watch(), TapButton("Ok"); }},
        {"NotRewarded ", [] {}, [&] { Watch(), CloseSheet(), devices.Frames(60), TapButton("Ok"); }},
        {"NotRewarded ", [&] { network.isSilent = true; }, [&] { Watch(), devices.Frames(620), TapButton("Ok"); }},
        {"NotRewarded ", [] {}, [&] { Watch(), controller->CloseAllDialogs(); }},  // a match begins
    };
    const auto& audio = *core::GlobalContext::GetService<ui::AudioPlayerService>();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.result);
        each.prepare();
        Offer();
        each.play();
        devices.Frames(120);
        // The exchange empties the string, so the next case does not see this result.
        EXPECT_EQ(std::exchange(results, ""), each.result);
        EXPECT_THAT(controller->GetOpenDialogs(), testing::IsEmpty());
        EXPECT_TRUE(audio.IsAudioEnabled());
        EXPECT_TRUE(core::GlobalContext::GetService<AdService>()->AdUpdatingEnabled);
        // A video that was not closed by its case may still have its sheet up. The switches are
        // put back as well, because all cases share one network.
        if (sdk::Sheet::Current()) sdk::Sheet::Current()->Dismiss();
        network.SetHasVideo(true);
        network.failure = {};
        network.isSilent = false;
        devices.Frames(2);
    }
    // Counted over all six cases: none of them may ask for a reward.
    EXPECT_EQ(requests, 0);
}

// The shop holds the currency bar back until then.
TEST_F(RewardedAdsTest, AnOfferWhoseRequestFailsEndsItsPurchase) {
    int finished = 0;
    core::GlobalContext::GetSignal<ShopPurchaseFinishedSignal>().AddListener([&](auto&&) { ++finished; });
    const auto packages = core::GlobalContext::GetService<ShopPackageService>()->GetShopPackages();
    const auto isAdOffer = [](const auto& package) {
        return package->template HasContext<AdOfferShopPackageContext>();
    };
    // The catalogue must contain an ad offer here, as the iterator is dereferenced directly.
    core::GlobalContext::GetSignal<BuyShopPackageSignal>().Dispatch({*std::ranges::find_if(packages, isAdOffer)});
    devices.Frames(60);
    // The device goes offline after the offer has opened and before the video is watched, so that
    // what fails is the request for the reward and not the offer.
    devices.Current().network->isDown = true;
    Watch();
    devices.Frames(600);
    EXPECT_EQ(finished, 1);
}

TEST_F(RewardedAdsTest, AVideoWhoseEndIsNeverReportedIsRewardedTwice) {
    const auto ads = core::GlobalContext::GetService<AdService>();
    network.isSilent = true;
    // Opens a video, moves the clock forward, leaves the app and comes back, then passes 31 frames
    // of 0.1 seconds, 3.1 in all, before it returns the result. A new player is created per call,
    // so the number of rewards granted this way is remembered outside the player, where
    // ResetErrorRewards clears it.
    const auto play = [&](int secondsAway) {
        const auto player = ads->CreatePlayer(AdPlacementId::shop);
        EAdResults result{};
        player->OnPlaybackFinished.Add([&](EAdResults finished) { result = finished; });
        player->Play();
        network.OnOpened();
        The<engine::Clock>().SetUtcNow(The<engine::Clock>().UtcNow() + engine::TimeSpan::FromSeconds(secondsAway));
        GoToBackground();
        ComeBack();
        devices.Frames(31, 0.1);
        return result;
    };
    using enum EAdResults;
    // An absence of 14 seconds is too short and 15 are enough. The third absence of 15 seconds
    // earns nothing, until the reset allows it again.
    EXPECT_EQ(play(14), NotRewarded);
    EXPECT_EQ(play(15), Succeeded);
    EXPECT_EQ(play(15), Succeeded);
    EXPECT_EQ(play(15), NotRewarded);
    ads->ResetErrorRewards();
    EXPECT_EQ(play(15), Succeeded);
}

// Also when an answer leaves something to collect, as long as nobody collects it.
TEST_F(RewardedAdsTest, AnIdleHourInTheMenuSendsAHandfulOfRequests) {
    int sent = 0;
    bool isAlwaysDue = false;
    devices.Current().network->intercept = [&](const backend::HttpRequest&, backend::TransferResult&) { ++sent; };
    // Once the flag is set, an update of the user empties the ad offers again, so an answer that
    // updates the user does not settle them.
    core::GlobalContext::GetSignal<player::UserUpdatedSignal>().AddListener([&](const player::User&) {
        if (isAlwaysDue) player::LocalUser().adOffers.Clear();
    });
    // Goes through the hour in 3600 steps of a second, so that timers can fire in between, and
    // returns the requests of this hour alone.
    const auto passHour = [&] {
        for (int second = 0; second < 3600; ++second) devices.Pass(engine::TimeSpan::FromSeconds(1));
        return std::exchange(sent, 0);
    };
    player::LocalUser().tutorialProgress.SetValue(1);
    for (int hour = 0; hour < 5; ++hour) EXPECT_LE(passHour(), 2);
    isAlwaysDue = true;
    // The first clearing is done by hand, since the listener waits for an update. Between 4 and 14
    // requests are accepted, which rules out both a standstill and a request per second.
    player::LocalUser().adOffers.Clear();
    EXPECT_THAT(passHour(), testing::AllOf(testing::Gt(3), testing::Lt(15)));
}

}
}
