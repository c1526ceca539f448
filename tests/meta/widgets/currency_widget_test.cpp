/*
 * Checks how a currency counter follows its balance while coins fly towards it. A change starts a
 * flow, the coins arrive, and then the number counts up; spending counts down without waiting.
 * Whatever interrupts this, the last amount given must be shown in the end and no animation may be
 * left running. Further tests cover the particle animator behind such flows, with its callbacks,
 * and the service that looks up currencies and balances.
 */
#include "meta/widgets/currency_widget.h"

#include "app/assets/asset_loading_service.h"
#include "meta/shop/currency_service.h"
#include "meta/widgets/widget_test.h"
#include "ui/dialogs/dialog_test.h"

namespace quintara::meta {
namespace {

using player::ERewardType;

// Starts each test with a counter that shows 100. The counter is created by its member
// initialiser, so it exists before the constructor body sets the amount.
class CurrencyWidgetTest : public WidgetTest {
protected:
    CurrencyWidgetTest() { counter.SetAmount(100); }

    // Takes the new total and the difference to the old one: from 100, a gain of 500 is
    // Change(600, 500). A negative difference is spending. The place is where the flow starts.
    void Change(int to, int by, engine::Vector2 place = {200, -500}) {
        counter.FlowAnimator().Animate({ERewardType::SOFT_CURRENCY, to, by}, place, 0.5f);
    }
    // Gives the text as displayed, with thousands separators. std::stoi would stop at the comma,
    // so the tests convert only amounts below 1,000.
    std::string Shown() const { return TextOf(counter, "Body/Amount"); }

    CurrencyWidget& counter = Show<CurrencyWidget>("currency_counter", {-300, 800});
};

TEST_F(CurrencyWidgetTest, AGainIsCountedWhenTheCoinsArriveAndSpendingAtOnce) {
    Change(600, 500);
    Wait(0.4);
    EXPECT_EQ(Shown(), "100");
    // Waits for the count to begin instead of assuming a moment for the arrival. After 60 frames
    // the loop gives up and the next check fails.
    for (int frame = 0; frame < 60 && !counter.IsInTransition(); ++frame) world.Frames(1);
    world.Frames(5);
    EXPECT_THAT(std::stoi(Shown()), testing::AllOf(testing::Gt(100), testing::Lt(600)));
    Wait(1.2);
    EXPECT_EQ(Shown(), "600");
    EXPECT_FALSE(counter.FlowAnimator().IsAnimating());

    Change(50, -550);
    Wait(0.1);
    // Spending has no coins to wait for, so the number is already falling after 0.1 s.
    EXPECT_LT(std::stoi(Shown()), 600);
    Wait(2);
    EXPECT_EQ(Shown(), "50");
    EXPECT_FALSE(counter.FlowAnimator().IsAnimating());
}

TEST_F(CurrencyWidgetTest, EndsOnTheLastAmountWhateverHappensOnTheWay) {
    // A flow that starts here has no way to go, so it can arrive before an earlier one that is
    // still in the air.
    const auto onIcon = static_cast<engine::Vector2>(Child(counter, "Anchor").GetTransform().Position());
    // Each case interrupts a gain from 100 to 600 and names the final text. Setting 7 must not be
    // overwritten by coins that land later. 123,456,789 has no exact float; the nearest is
    // 123,456,792, so counting in floats would end on a wrong number.
    const struct {
        const char* what;
        std::function<void()> happens;
        const char* end;
    } cases[] = {
        {"hidden", [&] { screen.SetActive(false); }, "600"},
        {"stopped", [&] { counter.FlowAnimator().Stop(); }, "600"},
        {"set", [&] { counter.SetAmount(7); }, "7"},
        {"spent", [&] { Change(550, -50); }, "550"},
        {"overtaken", [&] { Change(900, 300, onIcon); }, "900"},
        {"beyond a float", [&] { counter.AnimateAmount(123'456'789, 1); }, "123,456,789"},
        {"gained while hidden", [&] { screen.SetActive(false), Change(700, 100); }, "700"},
        {"more flows than the pool holds",
         [&] {
             // The totals run from 601 to 608. Hiding the screen right afterwards must leave the
             // last of them, also for flows that found no free place in the pool.
             for (int i = 1; i <= 8; ++i) Change(600 + i, 1);
             screen.SetActive(false);
         },
         "608"},
    };
    for (const auto& c : cases) {
        // At 0 and 0.3 s the coins are still on their way. The later moments let the flow get
        // further before it is disturbed.
        for (const double moment : {0.0, 0.3, 0.7, 0.9, 1.2}) {
            // Brings the counter back after a case that hid the screen, and resets the amount that
            // the last case left.
            screen.SetActive(true);
            counter.SetAmount(100);
            Change(600, 500);
            Wait(moment);
            c.happens();
            Wait(2);
            EXPECT_EQ(Shown(), c.end) << c.what << " after " << moment;
            EXPECT_FALSE(counter.FlowAnimator().IsAnimating()) << c.what << " after " << moment;
        }
    }
}

TEST_F(CurrencyWidgetTest, CoinsStayAboveTheDialogInFrontAndMayOutliveIt) {
    engine::Classes::Register<ui::TestShop>();
    BindService(std::make_shared<ui::DialogControllerService>());
    BindService(std::make_shared<app::AssetLoadingService>());
    auto& dialogs = engine::NewObject("Dialogs");
    dialogs.Add<engine::Canvas>();
    auto& controller = dialogs.Add<ui::DialogController>();
    world.Frames(1);
    controller.OpenDialog<ui::TestShop>();
    Change(600, 500);
    const auto& coins = *counter.Object().GetBelow<engine::ParticleRenderer>(false);
    ui::ADialog& dialog = *controller.GetForegroundDialog();
    // The coins are sorted relative to the foreground dialog, 250 above it. When the dialog moves
    // to 4000 they follow to 4250.
    EXPECT_EQ(coins.GetSorting().order, dialog.GetSorting().order + 250);
    dialog.SetDialogSortingIndex(4000);
    EXPECT_EQ(coins.GetSorting().order, 4250);
    // The dialogs vanish while the coins are flying. The flow must finish without them and still
    // deliver the amount.
    engine::Destroy(&dialogs);
    Wait(2);
    EXPECT_EQ(Shown(), "600");
}

using ParticleAttractorAnimatorTest = WidgetTest;

TEST_F(ParticleAttractorAnimatorTest, EveryRunFinishesOnceUnlessItIsStopped) {
    // With forEach the reached callback runs once per particle, otherwise once per run, even if no
    // particle was asked for. A system limited to 4 particles reports 4 of the 10, and a lifetime
    // of 0.2 s must not lose any.
    const struct {
        int asked;
        bool forEach;
        const char* system;
        int reached;
    } cases[] = {{10, false, "{}", 1},
                 {10, true, "{}", 10},
                 {10, true, R"({"local": true})", 10},
                 {0, false, "{}", 1},
                 {10, true, R"({"maxParticles": 4})", 4},
                 {10, true, R"({"lifetime": 0.2})", 10}};
    for (const auto& c : cases) {
        auto& animator = Show<ParticleAttractorAnimator>("flying_particles", {100, 100});
        engine::FromJson(*animator.Object().Get<engine::ParticleSystem>(), c.system);
        animator.SetFireEventForEachParticle(c.forEach);
        int reached = 0, finished = 0;
        // Replaced at once by the next run, so none of its callbacks may come. They add 100 to
        // stand out: a finished count of 101 would mean that both runs had ended.
        animator.AnimateParticles({{0, 0}, {0, 10}, 5, [&] { reached += 100; }, [&] { finished += 100; }});
        animator.AnimateParticles({{0, -400}, {300, 700}, c.asked, [&] { ++reached; }, [&] { ++finished; }});
        Wait(2);
        EXPECT_EQ(reached, c.reached) << c.system;
        EXPECT_EQ(finished, 1) << c.system;
    }
}

using CurrencyServiceTest = WidgetTest;

TEST_F(CurrencyServiceTest, FindsTheBalanceByRewardTypePaymentTypeAndDefinition) {
    // gold and laterGold both keep the default reward type. The first one in the list has to win.
    player::CurrencyDefinition gold, gems, laterGold;
    gems.rewardType = ERewardType::HARD_CURRENCY;
    gems.backendId = "gems";
    const CurrencyService service({&gold, &gems, &laterGold});
    world.user.softCurrency.SetAmount(30);
    world.user.hardCurrency.SetAmount(-2);
    EXPECT_EQ(service.GetCurrencyDefinition(player::EShopPaymentType::SoftCurrency), &gold);
    EXPECT_EQ(service.GetCurrencyDefinition(ERewardType::CREDITS), nullptr);
    // A negative balance is passed on as it is, not raised to 0.
    EXPECT_EQ(service.GetCurrencyAmount(service.GetCurrencyByBackendId("gems")), -2);
    // The lookup distinguishes upper and lower case. Where no definition is found, the amount is
    // 0.
    EXPECT_EQ(service.GetCurrencyAmount(service.GetCurrencyByBackendId("Gems")), 0);
    EXPECT_EQ(service.GetCurrencyAmount(player::EShopPaymentType::SoftCurrency), 30);
    EXPECT_EQ(service.GetCurrencyAmount(player::EShopPaymentType::IAP), 0);
    EXPECT_EQ(service.GetCurrencyAmount(ERewardType::HERO_RUNES), 0);
}

}
}
