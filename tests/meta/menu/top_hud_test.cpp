/*
 * Checks the banner and the currency bar above the menu. The tests act through signals, tabs,
 * dialogs and taps, let the widgets settle, then read the texts on show or the amount that a
 * widget is heading for. The bar answers to the dialog in front, to holders that lock it or stop
 * its updates, and to contexts sent by signal, so the order of steps within a test matters.
 */
#include "meta/menu/banderole_controller.h"
#include "meta/menu/currency_bar_widget_controller.h"
#include "meta/menu/menu_test.h"
#include "meta/settings/player_settings_dialog.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetSignal;
using player::ERewardType;
using testing::ElementsAre;
using testing::IsEmpty;

class TopHud : public MenuTest {
protected:
    static CurrencyBarWidget& Bar() { return CurrencyBarWidgetController::Instance()->Widget(); }
    static CurrencyWidget& Gold() { return *Bar().GetCurrencyWidget(ERewardType::SOFT_CURRENCY); }
    void Show(std::optional<ui::CurrencyBarContext> context) {
        GetSignal<ui::UpdateCurrencyBarSignal>().Dispatch(context, false);
        Wait(0.5);
    }
};

TEST_F(TopHud, TheBannerFollowsTheTabAndTheDialogInFront) {
    const auto banner = [this] {
        Wait(0.5);
        auto texts = ShownTexts(Find<AreaTabBanderole>());
        for (const std::string& title : ShownTexts(Find<SimpleTabBanderole>())) texts.push_back(title);
        return texts;
    };
    EXPECT_THAT(banner(), ElementsAre("Area 1", "Lantern Harbour"));
    Back();  // a popup only dims it
    EXPECT_THAT(banner(), ElementsAre("Area 1", "Lantern Harbour"));
    Back();
    Main().ShowTab(EMainDialogTabs::Shop, false);
    EXPECT_THAT(banner(), ElementsAre("Shop"));
    ui::OpenDialog<PlayerSettingsDialog>();
    EXPECT_THAT(banner(), IsEmpty());
    Back();
    EXPECT_THAT(banner(), ElementsAre("Shop"));
}

TEST_F(TopHud, AmountsFollowTheUserOnlyWhileNobodyHoldsThem) {
    // Changes the user's gold and announces it, then returns the widget's target, so a running
    // count-up does not blur the result.
    const auto earn = [](int gold) {
        player::LocalUser().softCurrency.SetAmount(gold);
        GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
        return Gold().TargetAmount();
    };
    const int before = Gold().TargetAmount();
    EXPECT_EQ(before, player::LocalUser().softCurrency.Amount());
    EXPECT_EQ(earn(501), before);  // the main dialog is in front

    // The same object is passed to stop the updates and to allow them again. In between, 502 is
    // ignored although the main dialog no longer covers the case; after the release 503 gets
    // through.
    const engine::Living animation;
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(animation, false);
    ui::OpenDialog<PlayerSettingsDialog>();
    EXPECT_EQ(earn(502), before);
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(animation, true);
    EXPECT_EQ(earn(503), 503);

    // An update that arrives while the widget is on its way to 600 wins, and the target becomes
    // 604.
    Gold().AnimateAmount(600, 1);
    EXPECT_EQ(earn(604), 604);
}

TEST_F(TopHud, GoldLeadsToTheShopUnlessTheBarIsDimmedOrLocked) {
    const engine::Living tutorial;
    // Neither of the next two taps may work, the first because of the lock and the second because
    // of the dimming. One check after both is enough, as either would have left the map.
    GetSignal<SetCurrencyBarInteractableSignal>().Dispatch(tutorial, false);
    Tap(Gold().Object());
    GetSignal<SetCurrencyBarInteractableSignal>().Dispatch(tutorial, true);
    Show(ui::CurrencyBarContext::Dimmed());
    Tap(Gold().Object());
    EXPECT_TRUE(Main().IsTabOpened(EMainDialogTabs::Map));

    ui::OpenDialog<PlayerSettingsDialog>();
    Show({{.isVisible = true}});
    Tap(Gold().Object());
    EXPECT_TRUE(Main().IsForeground() && Main().IsTabOpened(EMainDialogTabs::Shop));
}

TEST_F(TopHud, SilkExplainsItselfUntilTheNextTouch) {
    Tap(Bar().GetCurrencyWidget(ERewardType::CREDITS)->Object());
    EXPECT_THAT(ShownTexts(Bar()), testing::Contains("Silk"));
    Tap(Main().Tabs().mapTab->GetTabBarButton().Object());
    EXPECT_THAT(ShownTexts(Bar()), testing::SizeIs(4));
}

TEST_F(TopHud, TheBarHidesItselfUnlessItIsShownAgainForGood) {
    Show({{.isVisible = true, .autoHide = 2}});
    EXPECT_THAT(ShownTexts(Bar()), testing::SizeIs(4));
    Wait(2);
    EXPECT_THAT(ShownTexts(Bar()), IsEmpty());
    Show(ui::CurrencyBarContext::Dimmed());
    EXPECT_THAT(ShownTexts(Bar()), IsEmpty());

    // The second context has no time limit and must cancel the countdown of the first. Otherwise
    // the bar would be gone by the check, 2.5 after the second call.
    Show({{.isVisible = true, .autoHide = 2}});
    Show({{.isVisible = true}});
    Wait(2);
    EXPECT_THAT(ShownTexts(Bar()), testing::SizeIs(4));
}

}
}
