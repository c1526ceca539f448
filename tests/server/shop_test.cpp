/*
 * Buys packages and collects free rewards through the routes of the server, and compares the
 * answers with the game data and the stored account. ServerShop finds a fitting package in the
 * player's present area and sets his wallet, so the tests name no package IDs. Purchases are
 * checked first for price, repeat and refusal, then for each package of each area. The last two
 * tests move the server's time to see when free keys and idle rewards come back.
 */
#include "backend/shared/rules.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "player/progress_definitions.h"
#include "server/map.h"
#include "server/player_fixture.h"
#include "server/settings.h"

namespace quintara::server {
namespace {

using player::EShopPackageCategory;
using player::EShopPaymentType;

// A player in the first area, who has unlocked only the start hero.
struct ServerShop : PlayerFixture {
    ServerShop() { SetWallet(1000); }
    // Sets both currencies to the same amount, which also wipes out what earlier purchases in the
    // test have cost or paid.
    void SetWallet(int amount) {
        Edit([&](Call&, Account& account) { account.wallet.softCurrency = account.wallet.hardCurrency = amount; });
    }
    // Asked anew each time, because the cheat "nextArea" moves the player on. The area belongs to
    // the game data, so the reference stays good after the call has ended.
    const player::AreaDefinition& Area() {
        const player::AreaDefinition* area = nullptr;
        Edit([&](Call& call, Account& account) { area = &AreaOf(call, account); });
        return *area;
    }
    // Returns the first package of the category that needs no hero, or whose hero is the start
    // hero exactly if isForStartHero says so. A package without a hero fits either way. If nothing
    // fits it throws, so a change of the game data shows up as a clear error.
    const player::ShopPackageDefinition& Package(EShopPackageCategory category, bool isForStartHero = true) {
        for (const auto* package : Area().shopPackages) {
            const auto* const hero = meta::GetRequiredHero(package->context);
            if (package->description.category == category && (!hero || (hero == &StartHero()) == isForStartHero))
                return *package;
        }
        throw engine::Error("The area does not sell " + engine::EnumName(category));
    }
    // A refusal must leave the account as it was, so the stored document is compared too. With an
    // empty price the request does not say what the player has seen.
    void ExpectRefusedWith(const std::string& code, int packageId, const std::string& price = {}) {
        const std::string before = client.Document();
        EXPECT_EQ(client.Send(routes.buyPackage, {packageId, price}).errorCode, code) << packageId;
        EXPECT_EQ(client.Document(), before) << packageId;
    }
};

TEST_F(ServerShop, APurchaseCostsItsPriceAndPaysOnceAlsoWhenTheAnswerIsLost) {
    const auto& pack = Package(EShopPackageCategory::SoftCurrency);
    // The smallest value is compared with what was paid, so the test relies on a package with a
    // fixed amount.
    const int gold = static_cast<int>(pack.reward->rewardList[0].minValue);
    // One request handled twice, as after a lost answer. Both rounds must show the same wallet,
    // 1000 less the price once, and not twice.
    const auto request = client.Request(routes.buyPackage, {pack.Id(), backend::rules::ShownPrice(pack.cost)});
    for (int repeat = 0; repeat < 2; ++repeat) {
        const auto bought = client.Read<backend::BackendRewardResult>(server.Handle(request));
        EXPECT_EQ(bought->softCurrency, gold);
        EXPECT_EQ(bought->user->softCurrency, 1000 + gold);
        EXPECT_EQ(bought->user->hardCurrency, 1000 - pack.cost.amount);
    }
    // Prices that a player may still see on an old screen: one less in the same currency, and the
    // same number in the other. Both are refused as out of date, although he could pay the real
    // price.
    for (const player::ShopPackageCost& earlier : {player::ShopPackageCost{pack.cost.paymentType, pack.cost.amount - 1},
                                                   {EShopPaymentType::SoftCurrency, pack.cost.amount}}) {
        ExpectRefusedWith("TimedOut", pack.Id(), backend::rules::ShownPrice(earlier));
    }
    // The border: a wallet with exactly the price is enough, and one with a single coin less is
    // not. No price is sent, which the server accepts.
    SetWallet(pack.cost.amount);
    client.Send(routes.buyPackage, {pack.Id()}).Check();
    SetWallet(pack.cost.amount - 1);
    ExpectRefusedWith("Invalid", pack.Id());
}

TEST_F(ServerShop, OnlyWhatTheAreaSellsAndThePlayerCanUseIsSold) {
    // Kept as a number, because Package() looks in the present area and would find another one
    // after the move below.
    const int lastArea = Package(EShopPackageCategory::SoftCurrency).Id();
    // A package for real money exists in the area, but this route must treat it like the unknown
    // ID -1.
    ExpectRefusedWith("TimedOut", Area().iapPackages.at(0)->Id());
    ExpectRefusedWith("TimedOut", -1);
    // The area sells these two, but they are for heroes whom the player has not unlocked.
    ExpectRefusedWith("Invalid", Package(EShopPackageCategory::BoosterPacks, false).Id());
    ExpectRefusedWith("Invalid", Package(EShopPackageCategory::SpellOffers, false).Id());

    const int emote = Package(EShopPackageCategory::Emotes).Id();
    EXPECT_EQ(client.Send(routes.buyPackage, {emote})->emotes.size(), 1u);
    ExpectRefusedWith("AlreadyFullfilled", emote);
    // Raises all spells of the hero so far that an offer for them has nothing left to give.
    Edit([](Call&, Account& account) {
        for (auto& spell : account.heroes.at(0).spellTree.spellSlots) spell.level = 100;
    });
    ExpectRefusedWith("AlreadyFullfilled", Package(EShopPackageCategory::SpellOffers).Id());

    // After the move, a package that was on sale a moment ago is refused like one that was never
    // sold.
    Cheat("nextArea");
    ExpectRefusedWith("TimedOut", lastArea);
}

// The player walks through the areas together with the loop, since the server sells only what his
// own area has.
TEST_F(ServerShop, EveryPackageOfEveryAreaPays) {
    for (const auto* area = database->firstArea; area; area = area->nextArea) {
        Cheat("unlockHeroes");
        std::set<EShopPackageCategory> categories;
        for (const auto* package : area->shopPackages) {
            SetWallet(10000);
            // Emotes and skin fragments from the packages before would make later ones count as
            // already owned, so they are taken away before each purchase.
            Edit([](Call&, Account& account) {
                account.wallet.emotes.clear();
                for (auto& hero : account.heroes) hero.skinIdToFragments.clear();
            });
            const auto bought = client.Send(routes.buyPackage, {package->Id()});
            ASSERT_EQ(bought.status, 200) << package->Id();
            EXPECT_EQ(bought->definitionId, package->reward->Id());
            categories.insert(package->description.category);
        }
        // Guards the loop above, which would also pass with hardly any packages in an area.
        EXPECT_GE(categories.size(), 7u) << area->Id();
        if (area->nextArea) Cheat("nextArea");
    }
}

TEST_F(ServerShop, FreeKeysFillTheHeroesAndThenRest) {
    // Only the first hero is set, which is enough because the player has unlocked no other.
    const auto setKeys = [&](int keys) { Edit([&](Call&, Account& account) { account.heroes.at(0).keys = keys; }); };
    setKeys(backend::rules::maxHeroKeys);
    EXPECT_TRUE(client.Send(routes.collectHeroKeys).IsRefused());
    setKeys(1);
    const auto collected = *client.Send(routes.collectHeroKeys);
    // The gift fills up to the limit and does not go beyond it: a hero with 1 key gets one less
    // than the maximum.
    EXPECT_EQ(collected.heroDefinitionIdToKeyAmount.at(0).valueTwo, backend::rules::maxHeroKeys - 1);
    const int rest = collected.user->nextHeroKeysTimeLeft;
    EXPECT_GT(rest, 3600);

    // The hero is emptied, so that a refusal can only come from the waiting time. It must still
    // hold a minute before the end and be over at the end.
    setKeys(0);
    Pass(rest - 60);
    EXPECT_TRUE(client.Send(routes.collectHeroKeys).IsRefused());
    Pass(60);
    client.Send(routes.collectHeroKeys).Check();
}

TEST_F(ServerShop, TwoIdleRewardsWaitAtMost) {
    // Collects until the server refuses and returns how often it paid.
    const auto collectAll = [&] {
        int collected = 0;
        while (!client.Send(routes.collectIdleReward).IsRefused()) {
            ++collected;
            Pass(120);  // a request that fails sooner counts as a repeat
        }
        return collected;
    };
    // A new account starts with one reward ready.
    EXPECT_EQ(collectAll(), 1);
    Pass(backend::rules::idleStackSeconds);
    EXPECT_EQ(collectAll(), 1);
    // Time for ten rewards passes, but only two are kept.
    Pass(10.0 * backend::rules::idleStackSeconds);
    EXPECT_EQ(collectAll(), 2);
}

}
}
