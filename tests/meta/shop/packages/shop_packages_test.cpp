/*
 * Tests when a package can be bought, which one a selector puts first, and how the catalogue
 * follows the user's data. The first test sets the count, the timers and the lock of a state
 * object and reads the resulting state back. The next two hand packages of their own to the
 * selectors, and the last one works with the shop service and the local user.
 */
#include "meta/profile/dialog_devices.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/packages/package_selectors.h"
#include "meta/shop/packages/shop_package_service.h"
#include "player/game_database.h"
#include "player/progress_definitions.h"

namespace quintara::meta {
namespace {

struct ShopPackages : DialogDevices {
    // The cost names a payment type but no amount, so these packs differ in how they are paid and
    // in how much gold they hold, not in their price.
    static SharedPackage GoldPack(int amount, player::EShopPaymentType payment) {
        const auto context = std::make_shared<CurrencyShopPackageContext>();
        context->currency = &Gold();
        context->amount = amount;
        return std::make_shared<ShopPackage>(ShopPackageId{}, player::ShopPackageCost{.paymentType = payment},
                                             player::ShopPackageDescription{}, context, "Gold");
    }
    static const player::CurrencyDefinition& Gold() {
        return *core::GlobalContext::GetService<CurrencyService>()->GetCurrencyDefinition(
            player::ERewardType::SOFT_CURRENCY);
    }
};

TEST_F(ShopPackages, AreSoldWhileTheyLastAndComeBackAfterACooldown) {
    ShopPackageState state("test", false);
    int expirations = 0;
    state.onExpire.AddListener([&] { ++expirations; });
    EXPECT_EQ(state.GetState(), EPackageState::Purchaseable);
    // A new state has no limit, and a purchase leaves the count at that special value instead of
    // lowering it.
    state.UsePurchase();
    EXPECT_EQ(state.purchaseCount.Value(), ShopPackageState::unlimited);

    state.purchaseCount.SetValue(1);
    // A running cooldown does not matter while a purchase is left. Once the last one is used, the
    // same timer turns the state into Cooldown.
    state.cooldownTimer.SetSecondsLeft(10);
    EXPECT_EQ(state.GetState(), EPackageState::Purchaseable);
    state.UsePurchase();
    EXPECT_EQ(state.GetState(), EPackageState::Cooldown);
    EXPECT_EQ(expirations, 1);
    // The end of the cooldown is enough to make the used-up package available again. The test does
    // not set the count anew.
    state.cooldownTimer.SetSecondsLeft(0);
    EXPECT_EQ(state.GetState(), EPackageState::Purchaseable);
    // The lock outweighs a package that could otherwise be bought.
    state.isLocked.SetValue(true);
    EXPECT_EQ(state.GetState(), EPackageState::Locked);

    // Built with true, a state depends on its life timer: out of stock before the timer is set,
    // for sale with 60 seconds left, and out of stock again at 0.
    ShopPackageState offer("offer", true);
    EXPECT_EQ(offer.GetState(), EPackageState::OutOfStock);
    offer.lifeTimer.SetSecondsLeft(60);
    EXPECT_EQ(offer.GetState(), EPackageState::Purchaseable);
    offer.lifeTimer.SetSecondsLeft(0);
    EXPECT_EQ(offer.GetState(), EPackageState::OutOfStock);
}

TEST_F(ShopPackages, TheBestOneCoversTheNeedWithTheSmallestSurplus) {
    using enum player::EShopPaymentType;
    const auto small = GoldPack(80, HardCurrency), exact = GoldPack(100, IAP),
               exactForGems = GoldPack(100, HardCurrency), large = GoldPack(500, Free), soldOut = GoldPack(100, Free);
    soldOut->state.purchaseCount.SetValue(0);
    const std::vector<SharedPackage> packages{small, large, soldOut, exact, exactForGems};
    // For a need of 100 both packs of 100 fit without surplus, and the one for gems comes first
    // although the other precedes it in the list. The pack of 500 is 400 too large, and the one of
    // 80 falls short and goes last. The sold-out pack is dropped, though it is free and fits
    // exactly.
    EXPECT_THAT(CurrencySelector(Gold(), 100).Select(packages),
                testing::ElementsAre(exactForGems, exact, large, small));
    // With a need of 0 nothing falls short, so the pack of 80 has the smallest surplus and moves
    // to the front.
    EXPECT_THAT(CurrencySelector(Gold(), 0).Select(packages), testing::ElementsAre(small, exactForGems, exact, large));
    EXPECT_THAT(UnlockTokenSelector().Select(packages), testing::IsEmpty());
}

TEST_F(ShopPackages, TheWantedEmoteComesBeforeAnotherOneOfItsHero) {
    const auto sell = [](const player::CharacterDefinition* hero, const player::EmoteDefinition* emote) {
        const auto context = std::make_shared<EmoteShopPackageContext>();
        context->hero = hero;
        context->emote = emote;
        return std::make_shared<ShopPackage>(ShopPackageId{}, player::ShopPackageCost{},
                                             player::ShopPackageDescription{}, context, "Emote");
    };
    const player::CharacterDefinition& hero = player::LocalUser().ActiveHero().Definition();
    const auto& emotes = player::Database().emoteDatabase.emotes;
    const SharedPackage ofHero = sell(&hero, emotes[0]), wanted = sell(nullptr, emotes[1]);
    // One package has the right hero with another emote, the other the right emote without a hero.
    // The emote weighs more, and the packages go in the other way round, so keeping the input
    // order would fail.
    EXPECT_THAT(EmoteSelector(&hero, emotes[1]).Select({ofHero, wanted}), testing::ElementsAre(wanted, ofHero));
}

TEST_F(ShopPackages, TheCatalogueFollowsTheUser) {
    const auto shop = core::GlobalContext::GetService<ShopPackageService>();
    player::User& user = player::LocalUser();
    const auto idle = shop->GetIdleRewardPackage();
    ASSERT_TRUE(idle);
    const struct { int stacks, secondsLeft; } answers[] = {{0, 100}, {2, 0}, {0, 50}};
    for (const auto& [stacks, secondsLeft] : answers) {
        // The storage is written before the signal is dispatched, so that listeners find the new
        // values when they are called.
        user.idleRewardStorage.SetCooldownTime(stacks, secondsLeft);
        core::GlobalContext::GetSignal<player::UserUpdatedSignal>().Dispatch(user);
        EXPECT_EQ(idle->state.purchaseCount.Value(), stacks);
    }
    // The last answer left 0 stacks. A cooldown that runs out adds one without a signal, so the
    // count goes to 1 and then to 2.
    for (const int stacks : {1, 2}) {  // without an answer
        user.idleRewardStorage.cooldown.SetSecondsLeft(0);
        EXPECT_EQ(idle->state.purchaseCount.Value(), stacks);
    }

    Cheat("nextArea");
    // The next area brings another package object, so a pointer kept from before no longer leads
    // to the one in the catalogue.
    EXPECT_NE(shop->GetIdleRewardPackage(), idle);
    const auto packages = shop->GetShopPackages();
    // Compares packs of soft currency by their id, which is converted because the package keeps it
    // as text. Other categories of the first area are not checked.
    const auto isOfFirstArea = [&](const SharedPackage& package) {
        return std::ranges::any_of(player::Database().firstArea->shopPackages, [&](const auto* sold) {
            return sold->description.category == player::EShopPackageCategory::SoftCurrency &&
                   std::to_string(sold->Id()) == package->identity.id;
        });
    };
    EXPECT_TRUE(std::ranges::none_of(packages, isOfFirstArea));
}

}
}
