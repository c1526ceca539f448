/*
 * Runs the shop's tab inside the real menu and checks how it reacts to signals, events and
 * dialogs. The fixture reaches the panel through the menu's tabs and a category through the panel,
 * looking both up anew on each call, so the helpers still work after the menu is reloaded. The
 * tests cover which categories count as visible, where new offers are placed, what happens to a
 * purchase the player cannot pay, and how the currency bar is held from the purchase to its end.
 */
#include "meta/shop/shop_tab_panel.h"

#include "meta/events/event_service.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/menu/menu_test.h"
#include "meta/shop/packages/package_details_dialog.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/packs/pack_widgets.h"
#include "meta/shop/shop_signals.h"
#include "player/game_state.h"
#include "player/shared/reward.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetSignal;

struct ShopTab : MenuTest {
    ShopTabPanel& Shop() { return dynamic_cast<ShopTabPanel&>(*Main().Tabs().shopTab); }
    ShopCategoryWidget& Category(player::EShopPackageCategory category) {
        return *engine::Ref(Shop().GetCategory(category));
    }
    static SharedPackage KeyPack() { return core::GlobalContext::GetService<ShopPackageService>()->GetKeyPackage(); }
};

TEST_F(ShopTab, ShowsOnlyWhatCanBeSeen) {
    EXPECT_FALSE(Category(player::EShopPackageCategory::Free).IsVisible());
    // Asking for a category has to open the shop as well, since its tab is not in front yet. The
    // wait leaves time for the way there.
    GetSignal<HighlightShopCategorySignal>().Dispatch(player::EShopPackageCategory::Free);
    Wait(1.5);
    EXPECT_TRUE(Shop().IsFocused());
    EXPECT_TRUE(Category(player::EShopPackageCategory::Free).IsVisible());
    EXPECT_TRUE(Category(player::EShopPackageCategory::Free).HasPackage(*KeyPack()));
    Back();
    EXPECT_FALSE(Category(player::EShopPackageCategory::Free).IsVisible());
}

TEST_F(ShopTab, ANewOfferStandsWhereItsPriorityPutsIt) {
    const auto events = core::GlobalContext::GetService<EventService>();
    // The priorities arrive neither rising nor falling, so the expected order cannot come from the
    // order of arrival.
    for (const std::string priority : {"1000", "999", "1001"}) {
        events->CreateOrUpdateEvent(
            {}, {.uid = priority,
                 .eventId = priority,
                 .eventType = "SpecialOffer",
                 .customParams = {{"rewardType", "DefinedReward"}, {"type", "SOFT_CURRENCY"}, {"priority", priority}}});
    }
    // The offers are checked twice: first as they were added to a menu already open, then in a new
    // menu that finds them in place when it is built.
    for (const bool isNewMenu : {false, true}) {
        if (isNewMenu) ReloadMenu();
        std::vector<int> priorities;
        for (const SharedPackage& offer : Category(player::EShopPackageCategory::Specials).GetPackages())
            priorities.push_back(offer->state.priority);
        // Other offers may follow these three, so the rest is cut off. With fewer than three the
        // list is padded with zeros and the comparison fails.
        priorities.resize(3);
        EXPECT_THAT(priorities, testing::ElementsAre(1001, 1000, 999)) << isNewMenu;
    }
}

TEST_F(ShopTab, DebtsAreToldInFrontOfIt) {
    const auto packages = core::GlobalContext::GetService<ShopPackageService>()->GetShopPackages();
    // Any package paid with hard currency will do, but there has to be one, as the iterator is
    // dereferenced without a check.
    const auto forGems = std::ranges::find(packages, player::EShopPaymentType::HardCurrency,
                                           [](const auto& package) { return package->cost.paymentType; });
    ui::OpenDialog(
        std::make_shared<ShopPackageDetailsContext>(ShopPurchaseRequest{*forGems, EShopPurchaseLocation::PromoDialog}));
    Wait(1);
    // The balance falls below zero after the dialog has opened, so the debt has to be noticed at
    // the tap. The popup must then stand in front of the shop, even though the purchase was
    // started from a promo dialog.
    player::LocalUser().hardCurrency.SetAmount(-7);
    Tap(Dialogs().GetForegroundDialog()->Object().GetBelow<ShopCostButton>()->Object());
    EXPECT_TRUE(Dialogs().IsForegroundDialog(engine::TypeKey::Of<ui::PopupDialog>()));
    EXPECT_EQ(Shop().GetTabView()->FocusedTabPanel(), &Shop());
}

TEST_F(ShopTab, TheCurrencyBarIsHeldUntilThePurchaseHasEnded) {
    const engine::Living listener;
    int holds = 0;
    std::vector<int> gains;
    GetSignal<ToggleCurrencyAutoUpdateSignal>().AddListener(
        engine::Bind(&listener, [&](const engine::Living& anchor, bool isFree) {
            // Other parts of the menu may hold the bar too, so the panel's own requests are picked
            // out. The value is set and not counted: 1 while held, 0 once released.
            if (&anchor == &Shop()) holds = !isFree;
        }));
    GetSignal<AnimateCurrencyCollectionSignal>().AddListener(
        engine::Bind(&listener, [&](const CurrencyAnimationData& data) {
            for (const CurrencyAnimationEntry& entry : data.entries) gains.push_back(entry.deltaAmount);
        }));
    const auto gems = std::make_shared<player::SimpleValueReward>();
    gems->rewardType = player::ERewardType::HARD_CURRENCY;
    gems->value = 80;
    const auto reward = std::make_shared<player::Reward>();
    reward->rewards = {gems};
    // A shop purchase holds the bar until it has finished, whether it succeeds or fails, but a
    // failed one animates no gain. A purchase from a promo dialog neither holds the bar nor makes
    // the shop animate its reward.
    const struct {
        EShopPurchaseLocation location;
        std::shared_ptr<player::Reward> reward;  // null: the purchase has failed
        int holdsBefore;
        std::vector<int> gains;
    } purchases[] = {
        {EShopPurchaseLocation::Shop, reward, 1, {80}},
        {EShopPurchaseLocation::Shop, nullptr, 1, {}},
        {EShopPurchaseLocation::PromoDialog, reward, 0, {}},
    };
    for (const auto& purchase : purchases) {
        gains.clear();
        // The purchase is played by its two signals alone, so the state between them can be
        // checked. No backend takes part in the reward, which comes from the row.
        GetSignal<BoughtShopPackageSignal>().Dispatch(KeyPack(), purchase.location);
        EXPECT_EQ(holds, purchase.holdsBefore);
        GetSignal<ShopPurchaseFinishedSignal>().Dispatch({KeyPack(), purchase.location, purchase.reward});
        EXPECT_EQ(holds, 0);
        EXPECT_EQ(gains, purchase.gains);
    }
}

}
}
