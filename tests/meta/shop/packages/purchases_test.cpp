/*
 * Buys shop packages and compares the story of a purchase, a list of words gathered from signals
 * and toasts, with the expected one. Buy dispatches the purchase, lets it settle, taps the rewards
 * dialog away and hands the story back, leaving it empty for the next purchase. A refusal can show
 * in the story, in the popups of the device and in the amounts of the user. Buy does not empty the
 * popups, so a test that counts them has to do so itself.
 */
#include "meta/profile/dialog_devices.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/packages/shop_pack_vendor.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/shop_signals.h"
#include "player/game_state.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetSignal;
using Category = player::EShopPackageCategory;
using testing::ElementsAre;
using testing::IsEmpty;

// A player with plenty of gems, who notes down what a purchase makes of them.
struct PackagePurchases : DialogDevices {
    // The gems are fetched before the listeners are added, and the popups are cleared last, so
    // nothing the cheat sets off counts towards the first purchase.
    PackagePurchases() {
        Cheat("getHardCurrency");
        GetSignal<BoughtShopPackageSignal>().AddListener([&](auto&&...) { story.push_back("bought"); });
        GetSignal<ReceivedBoughtShopPackageSignal>().AddListener([&](auto&&...) { story.push_back("received"); });
        // Success and failure end in the same signal. Whether it carries a reward tells them
        // apart.
        GetSignal<ShopPurchaseFinishedSignal>().AddListener(
            [&](const ShopPurchaseResult& result) { story.push_back(result.reward ? "finished" : "failed"); });
        GetSignal<HighlightShopCurrencySignal>().AddListener([&](player::ERewardType type, int amount) {
            story.push_back(engine::EnumName(type) + " " + std::to_string(amount));
        });
        GetSignal<ui::ShowToastSignal>().AddListener(
            [&](const ui::ToastVO& toast) { story.push_back(toast.message.Localize()); });
        Current().popups.clear();
    }

    static ShopPackageService& Shop() { return *core::GlobalContext::GetService<ShopPackageService>(); }
    // Takes the first package of the category that is not locked. Packages that are sold out or in
    // cooldown are returned too, and the check for an emote out of stock relies on that. If there
    // is none, it throws, so callers need not test for null.
    static SharedPackage Find(player::EShopPackageCategory category) {
        for (const SharedPackage& package : Shop().GetShopPackages()) {
            if (package->description.category == category && !package->state.isLocked.Value()) return package;
        }
        throw engine::Error("The shop does not sell " + engine::EnumName(category));
    }
    std::vector<std::string> Buy(const SharedPackage& package, bool forceRewardDialog = false) {
        GetSignal<BuyShopPackageSignal>().Dispatch({package, EShopPurchaseLocation::Shop, forceRewardDialog});
        // Noted right after the dispatch, because the loop below taps the dialog away before the
        // method returns.
        hasRewardDialog = IsOpen<RewardsDialog>();
        Settle();
        Frames(30);
        // The limit of 200 taps keeps a dialog that does not close from holding up the test. The
        // check after the loop then fails.
        for (int taps = 0; taps < 200 && IsOpen<RewardsDialog>(); ++taps) {
            TapOn();
            Frames(30);
        }
        EXPECT_FALSE(IsOpen<RewardsDialog>());
        return std::exchange(story, {});
    }

    std::vector<std::string> story;
    bool hasRewardDialog = false;
};

TEST_F(PackagePurchases, CurrenciesArriveAtOnceAndTheRestInTheRewardsDialog) {
    const player::User& user = player::LocalUser();
    // Copied as numbers, because user is a reference and its amounts change with the purchase.
    const int gold = user.softCurrency.Amount(), gems = user.hardCurrency.Amount();
    const SharedPackage pack = Find(Category::SoftCurrency);
    const auto complete = ElementsAre("bought", "received", "finished");
    EXPECT_THAT(Buy(pack), complete);
    EXPECT_FALSE(hasRewardDialog);
    EXPECT_EQ(user.softCurrency.Amount(), gold + pack->GetContext<CurrencyShopPackageContext>()->amount);
    EXPECT_EQ(user.hardCurrency.Amount(), gems - pack->cost.amount);
    // The same pack as above, which arrived without a dialog. The flag alone brings the dialog up.
    EXPECT_THAT(Buy(pack, true), complete);
    EXPECT_TRUE(hasRewardDialog);
    for (const auto category :
         {Category::Spellbooks, Category::BoosterPacks, Category::SpellOffers, Category::Specials, Category::Emotes}) {
        SCOPED_TRACE(engine::EnumName(category));
        EXPECT_THAT(Buy(Find(category)), complete);
        EXPECT_TRUE(hasRewardDialog);
    }
    EXPECT_EQ(Find(Category::Emotes)->state.GetState(), EPackageState::OutOfStock);
    EXPECT_THAT(Current().popups, IsEmpty());
}

TEST_F(PackagePurchases, NothingIsSoldWhileTheLastRewardIsOverdue) {
    const auto context = std::make_shared<RewardsDialogContext>();
    // The promise in this context stays open. After 600 frames a tap closes the dialog even though
    // no reward has come.
    ui::OpenDialog(context);
    Frames(600);
    TapOn();
    Frames(30);
    EXPECT_FALSE(IsOpen<RewardsDialog>());
    const SharedPackage pack = Find(Category::Spellbooks);
    // The toast is the whole story: the purchase is stopped before "bought", and no "finished"
    // follows.
    EXPECT_THAT(Buy(pack), ElementsAre("Your last reward is still on its way."));
    // A rejection settles the promise as well, and that is enough for the shop to sell again.
    context->rewardPromise.Reject(engine::Error("It has failed after all"));
    EXPECT_THAT(Buy(pack), ElementsAre("bought", "received", "finished"));
}

TEST_F(PackagePurchases, FreePacksAreCollectedOnce) {
    const auto idle = Shop().GetIdleRewardPackage(), keys = Shop().GetKeyPackage();
    idle->state.isLocked.SetValue(false);
    EXPECT_THAT(Buy(idle), ElementsAre("bought", "received", "finished"));
    EXPECT_EQ(idle->state.GetState(), EPackageState::Cooldown);
    EXPECT_THAT(Buy(idle), ElementsAre("This offer will be back soon."));

    Cheat("getKeys");
    // With the keys filled up, the story stays empty and the refusal appears as a popup instead.
    EXPECT_THAT(Buy(keys), IsEmpty());
    EXPECT_THAT(Current().popups, ElementsAre("BuyShopPackageCommand-NoKeySpace"));
    Cheat("clearKeys");
    // The key pack goes without "bought", unlike the idle reward above.
    EXPECT_THAT(Buy(keys), ElementsAre("received", "finished"));
    EXPECT_EQ(player::LocalUser().ActiveHero().keys, 5);
    EXPECT_EQ(keys->state.GetState(), EPackageState::Cooldown);
}

TEST_F(PackagePurchases, EachRefusalIsShownOnceAndEndsThePurchase) {
    // Both are looked up before the area changes, so they are still packages of the old area when
    // they are bought further down.
    const SharedPackage pack = Find(Category::SoftCurrency), book = Find(Category::Spellbooks);
    auto& gems = player::LocalUser().hardCurrency;
    const int owned = gems.Amount();
    // One gem short, the signal names the whole price and there is no popup. With a balance of -7
    // it names the 7 gems owed, and a popup is added.
    gems.SetAmount(pack->cost.amount - 1);
    EXPECT_THAT(Buy(pack), ElementsAre("HARD_CURRENCY " + std::to_string(pack->cost.amount)));
    EXPECT_THAT(Current().popups, IsEmpty());
    gems.SetAmount(-7);
    EXPECT_THAT(Buy(pack), ElementsAre("HARD_CURRENCY 7"));
    EXPECT_EQ(std::exchange(Current().popups, {}).size(), 1u);
    gems.SetAmount(owned);

    // The server has another version, in which the pack costs more.
    --pack->cost.amount;
    // The purchase passes the checks on the device and is announced as "bought" before it fails.
    // The gems must then be back at the amount owned before.
    EXPECT_THAT(Buy(pack), ElementsAre("bought", "failed"));
    EXPECT_THAT(std::exchange(Current().popups, {}), ElementsAre("BuyShopPackageCommand-TimeOut"));
    EXPECT_EQ(gems.Amount(), owned);

    // The player has reached the next area on another device.
    Await(backend::CheatBackendRequest::SendRequest<backend::BackendRewardResult>("nextArea", {}));
    EXPECT_THAT(Buy(pack), ElementsAre("bought", "failed"));
    EXPECT_THAT(Buy(book), ElementsAre("bought", "failed"));
    EXPECT_THAT(std::exchange(Current().popups, {}),
                ElementsAre("BuyShopPackageCommand-TimeOut", "BuyShopPackageCommand-TimeOut"));

    ShopPackVendor().InitiatePurchase(nullptr);  // of a store that has not answered
    // The popups were emptied just before, so the one counted here comes from this call.
    EXPECT_EQ(Current().popups.size(), 1u);
}

}
}
