/*
 * Pays rewards into one player's account and checks the sums, what is turned into gold, the books
 * of spell points and the timers of free rewards. Many tests pass a small reward to Pay, which
 * grants it inside Edit and hands back the result with the user as he is afterwards. Cheats first
 * bring the account to the state that a test needs, such as the last area or everything unlocked.
 * The tests of timers move the server's clock with Pass and read the time left from the user.
 */
#include "server/economy.h"

#include <limits>

#include "backend/shared/rules.h"
#include "server/player_fixture.h"
#include "server/settings.h"

namespace quintara::server {
namespace {

using enum player::ERewardType;

struct ServerEconomy : PlayerFixture {
    // Replaces only the list of the fixture's reward. A book set in spellpointRewardDetails stays
    // for later calls and must live as long as they are made, since the reward is given its
    // address.
    backend::BackendRewardResult Pay(player::ERewardType type, float amount, const app::ADefinition* named = nullptr) {
        reward.rewardList = {{type, amount, amount}};
        if (named) reward.rewardList[0].definedRewards = {{named, 1}};
        backend::BackendRewardResult result;
        Edit([&](Call& call, Account& account) { result = Grant(call, account, reward, party); });
        return result;
    }

    player::RewardDefinition reward;
    QuestParty party;
};

TEST_F(ServerEconomy, EveryKindOfRewardIsPaidAndTold) {
    using Result = backend::BackendRewardResult;
    using User = backend::BackendUser;
    const struct {
        player::ERewardType type;
        // told reads the amount from the reward's result, and held the amount that the user has.
        // The premium score has no told, and the loop then takes that check as passed.
        std::function<int(const Result&)> told;
        std::function<int(const User&)> held;
    } cases[] = {
        {SOFT_CURRENCY, &Result::softCurrency, &User::softCurrency},
        {HARD_CURRENCY, &Result::hardCurrency, &User::hardCurrency},
        {CREDITS, &Result::credits, &User::credits},
        {UNLOCK_TOKENS, &Result::unlockTokens, &User::unlockTokens},
        {PREMIUM_SCORE, nullptr, &User::premiumScore},
        {EVENT_PASS, &Result::eventPassDuration, &User::eventPassTimeLeft},
        {STAGE_POINTS, &Result::stagePoints, [](auto& user) { return user.scoreObject.score; }},
        {HERO_RUNES, [](auto& result) { return result.heroDefinitionIdToRunesList.at(0).valueTwo; },
         [](auto& user) { return user.heroList.back().runes; }},
        {HERO_KEYS, [](auto& result) { return result.heroDefinitionIdToKeyAmount.at(0).valueTwo; },
         [](auto& user) { return user.heroList[0].keys; }},
        {SPELL_POINTS, [](auto& result) { return result.spellSlotRewardsList.at(0).spellPoints; },
         [](auto& user) {
             // The spell that gets the point is not fixed, so the highest count stands for it: if
             // no spell has any points, one point raises it from 0 to 1 wherever it goes.
             return std::ranges::max(user.heroList[0].spellTree.spellSlots, {}, &backend::BackendSpell::spellPoints)
                 .spellPoints;
         }},
        {SKIN_FRAGMENT, [](auto& result) { return result.skinFragments.at(0).amount; },
         [](auto& user) {
             const auto& fragments = user.heroList[0].skinIdToFragments;
             return fragments.empty() ? 0 : fragments[0].fragments;
         }},
        {EMOTE, [](auto& result) { return result.emotes.size(); },
         [](auto& user) { return user.unlockedEmotes->size(); }},
        {MAP_REWARD, [](auto& result) { return result.mapSlotIdToMapRewardDefinitionIdList.size(); },
         [](auto& user) {
             return std::ranges::count_if(user.mapSlotList, [](auto& slot) { return !slot.mapSlotReward.IsNull(); });
         }},
    };
    Cheat("unlockEndgame");
    // Keys stop at five and a map slot may already hold a reward, so both are emptied to leave
    // room for one more.
    Cheat("clearKeys");
    Cheat("setEventPass", 60);
    Edit([](Call&, Account& account) {
        for (auto& [id, placed] : account.progress.slots) placed.reset();
    });
    for (const auto& c : cases) {
        SCOPED_TRACE(engine::EnumName(c.type));
        const int before = c.held(client.User());
        const Result result = Pay(c.type, 1);
        EXPECT_EQ(c.told ? c.told(result) : 1, 1);
        EXPECT_EQ(c.held(*result.user), before + 1);
        EXPECT_EQ(c.held(client.Login()), before + 1);
    }
}

TEST_F(ServerEconomy, EveryAuthoredRewardPaysSomething) {
    const std::string nothing = engine::ToJson(backend::BackendRewardResult());
    Cheat("unlockEndgame");
    for (const player::RewardDefinition* authored : database->rewardDefinitions) {
        Edit([&](Call& call, Account account) {  // each reward meets the same account
            for (backend::BackendHero& hero : account.heroes) hero.keys = 0;
            // This Grant writes into a result that the caller owns, so each reward needs a fresh
            // one to be compared with the empty one.
            backend::BackendRewardResult result;
            Grant(call, account, *authored, result);
            EXPECT_NE(engine::ToJson(result), nothing) << authored->Id();
        });
    }
}

TEST_F(ServerEconomy, WhatIsOfNoUseBecomesGoldAndNoCardsAreTurnedIntoIt) {
    player::SpellpointRewardDetailsDefinition book;
    book.bunchSize = {1, 1, 1, 1};
    book.conversionAllowed = true;
    reward.spellpointRewardDetails = &book;
    // After these the player has no use left for keys, tokens or credits, and each of the three is
    // paid as gold.
    for (const char* cheat : {"unlockEndgame", "unlockHeroes", "unlockSpells", "unlockAllSkins", "getKeys"}) {
        Cheat(cheat);
    }
    for (const auto type : {HERO_KEYS, UNLOCK_TOKENS, CREDITS}) {
        const auto paid = Pay(type, 2);
        EXPECT_GT(paid.softCurrency, 0) << engine::EnumName(type);
        EXPECT_EQ(paid.unlockTokens + paid.credits, 0);
    }
    // The book allows the conversion, yet the cards are not marked for it while nothing is left to
    // unlock.
    EXPECT_FALSE(Pay(SPELL_POINTS, 1).spellSlotRewardsList.at(0).convertible);

    const auto& slots = StartHero().spellTree->spells;
    // A spell outside the default deck. Taking it from the hero gives tokens and conversions a use
    // again, so the same two kinds of payment now come out the other way.
    const int locked = std::ranges::find(slots, -1, &match::SpellTreeSpell::defaultSlotIndex)->id;
    Edit([&](Call&, Account& account) {
        auto& spells = account.heroes.at(0).spellTree.spellSlots;
        spells.erase(std::ranges::find(spells, locked, &backend::BackendSpell::spellSlotDefinitionId));
    });
    EXPECT_EQ(Pay(UNLOCK_TOKENS, 2).unlockTokens, 2);
    EXPECT_TRUE(Pay(SPELL_POINTS, 1, &StartHero()).spellSlotRewardsList.at(0).convertible);
}

TEST_F(ServerEconomy, RunesUnlockAHeroAndAreUsedUpAndThenBecomeGold) {
    const float needed = static_cast<float>(OtherHero().runesToUnlock);
    EXPECT_EQ(Pay(HERO_RUNES, needed - 1, &OtherHero()).user->heroList.at(1).level, 0);
    // One rune was missing, so of these three one completes the hero and two are too many.
    const auto unlocked = Pay(HERO_RUNES, 3, &OtherHero());
    const auto& hero = unlocked.user->heroList.at(1);
    EXPECT_EQ(hero.level, 1);
    EXPECT_LT(hero.runes, 3);
    EXPECT_EQ(hero.spellTree.spellSlots.size(), hero.spellTree.spellDecks.at(0).spellSlotDefinitionIds.size());

    const auto spare = Pay(HERO_RUNES, 3, &OtherHero());
    EXPECT_TRUE(spare.heroDefinitionIdToRunesList.empty());
    EXPECT_GT(spare.softCurrency, 0);
    // With g gold for a rune these are 2g and 3g, so 2g * 3 = 3g * 2 holds whatever a rune is
    // worth.
    EXPECT_EQ(unlocked.softCurrency * 3, spare.softCurrency * 2) << "for the two runes that were too many";
}

TEST_F(ServerEconomy, PointsUnlockASpellAndThoseBeyondAFullInventoryBecomeGold) {
    const match::SpellTreeSpell& slot = StartHero().spellTree->spells.back();
    // The points that fit at the level with which the spell starts. Three more are paid below, and
    // those three come back as gold at the category's value.
    const int room = backend::rules::InventorySize(*slot.spell->category, slot.spell->startLevel);
    auto result = Pay(SPELL_POINTS, static_cast<float>(room + 3), slot.spell);
    EXPECT_EQ(result.spellSlotRewardsList.at(0).spellPoints, room);
    EXPECT_EQ(result.softCurrency, 3 * slot.spell->category->goldValue);
    EXPECT_EQ(FindSpell(result.user->heroList[0], slot.id)->level, slot.spell->startLevel);
}

TEST_F(ServerEconomy, ABookFollowsItsCountsAndUnlocksAndGoesToAQuestsMainHero) {
    Cheat("unlockEndgame");
    Cheat("unlockHeroes");
    player::SpellpointRewardDetailsDefinition book;
    // One number for each category level from 1 to 4. Equal minimum and maximum fix 6 points for
    // level 2 and 2 for level 3, and the result must match them exactly.
    book.minCount = book.maxCount = {0, 6, 2, 0};
    book.bunchSize = {4, 3, 1, 1};
    book.minUnlocks = 2;
    reward.spellpointRewardDetails = &book;
    // The party names a hero other than the first, and all points of the book have to go to him.
    party = {OtherHero().Id(), 0.5f};

    const auto result = Pay(SPELL_POINTS, 20);
    std::array<int, 4> points{};
    for (const auto& item : result.spellSlotRewardsList) {
        ASSERT_EQ(item.heroDefinitionId, OtherHero().Id());
        const auto* slot = OtherHero().spellTree->GetSpellSlot(item.spellSlotDefinitionId);
        points.at(slot->spell->category->level - 1) += item.spellPoints;
    }
    EXPECT_THAT(points, testing::ElementsAre(22, 6, 2, 0));
    EXPECT_EQ(Counter(*result.user, "SpellsUnlocked"), 2);
}

TEST_F(ServerEconomy, OnlyTheBooksOfEventsHaveTheirSpells) {
    player::SpellpointRewardDetailsDefinition book;
    book.bunchSize = {1, 1, 1, 1};
    reward.spellpointRewardDetails = &book;
    const auto isOfEvents = [&](const backend::BackendSpellSlotReward& item) {
        const auto* const slot = StartHero().spellTree->GetSpellSlot(item.spellSlotDefinitionId);
        return slot->status == match::ESpellSlotState::EVENT_POOL;
    };
    // The first round meets the event's spell locked, the second unlocked. Owning it must not
    // bring it into the main book.
    for (int round = 0; round < 2; ++round) {
        book.pool = player::ESpellPointPool::MAIN;
        EXPECT_TRUE(std::ranges::none_of(Pay(SPELL_POINTS, 200).spellSlotRewardsList, isOfEvents));
        book.pool = player::ESpellPointPool::EVENTS;
        const auto items = Pay(SPELL_POINTS, 10).spellSlotRewardsList;
        EXPECT_TRUE(items.size() == 1 && isOfEvents(items[0])) << "which unlocks the spell in the first round";
    }
}

TEST_F(ServerEconomy, ABookUnlocksNoSpellOfALaterArea) {
    player::SpellpointRewardDetailsDefinition book;
    book.bunchSize = {1, 1, 1, 1};
    book.unlockFactor = 1;
    reward.spellpointRewardDetails = &book;
    for (const auto& item : Pay(SPELL_POINTS, 50).spellSlotRewardsList) {
        EXPECT_TRUE(backend::rules::IsSpellReached(*StartHero().spellTree->GetSpellSlot(item.spellSlotDefinitionId),
                                                   *database->firstArea));
    }
}

TEST_F(ServerEconomy, SumsStopAtTheLargestNumberAndKeysAtFive) {
    Cheat("unlockEndgame");
    // Each payment fits an int, but two do not: 4,000,000,000 is above 2,147,483,647, where the
    // sums have to stop.
    for (const auto type : {HARD_CURRENCY, STAGE_POINTS, EVENT_PASS, HERO_KEYS}) Pay(type, 2e9f), Pay(type, 2e9f);
    const auto user = client.User();
    for (const int sum : {user.hardCurrency, user.scoreObject.score, user.eventPassTimeLeft}) {
        EXPECT_EQ(sum, std::numeric_limits<int>::max());
    }
    EXPECT_EQ(user.heroList[0].keys, 5);
}

TEST_F(ServerEconomy, ANewAccountsTimersAreAsTheGameExpects) {
    Pass(3 * 86400);
    const auto user = client.User();
    EXPECT_EQ(user.currentIdleRewardStacks, 1) << "its timer starts with the first collection";
    EXPECT_EQ(user.nextIdleRewardTimeLeft, 0);
    EXPECT_EQ(user.nextHeroKeysTimeLeft, -1);
    EXPECT_GE(user.winCountRewardTimePassed, backend::rules::dailyChestRestSeconds);
    EXPECT_GT(user.friendObject.friendBonusTimeLeft, 0);
}

TEST_F(ServerEconomy, TheIdleRewardStacksTwiceAndIsReadyALittleEarly) {
    Cheat("setIdleRewardCooldown", 0, 100);
    // After 94 of the 100 seconds 6 are left. At 95 the reward already counts as ready with 5
    // seconds to go, and these are added to the time of the second stack. After 30 more days there
    // are two stacks and nothing to wait for.
    const struct {
        int seconds, stacks, timeLeft;
    } steps[] = {{94, 0, 6}, {1, 1, backend::rules::idleStackSeconds + 5}, {30 * 86400, 2, 0}};
    for (const auto& step : steps) {
        Pass(step.seconds);
        EXPECT_EQ(client.User().currentIdleRewardStacks, step.stacks);
        EXPECT_EQ(client.User().nextIdleRewardTimeLeft, step.timeLeft);
    }
}

TEST_F(ServerEconomy, NothingWaitsForTheTimeOfAClockThatWasAhead) {
    Pass(400 * 86400);
    // The timer of this reward starts while the clock is 400 days ahead. Once the clock is set
    // back, the time left must not be those 400 days but at most a day and five seconds.
    client.Send(routes.collectIdleReward).Check();
    Pass(-400 * 86400);
    const auto user = client.User();
    for (const int timeLeft : {user.nextIdleRewardTimeLeft, user.nextAdChestTimeLeft, user.adOffers[0].timeLeft,
                               user.adOffers[1].timeLeft, user.friendObject.friendBonusTimeLeft}) {
        EXPECT_LE(timeLeft, 86400 + 5);
    }
}

TEST_F(ServerEconomy, BothAdOffersWaitForThePlayerAndArePaidOnce) {
    Pass(86400);
    const auto offers = client.User().adOffers;
    ASSERT_EQ(offers.size(), 2u);
    const int first = offers[0].rewardDefinitionId;
    // Places below and above the two offers are refused, and so is a reward that the place does
    // not show.
    ExpectRefused(routes.collectAdReward, {{-1, first}, {2, first}, {0, 99}});
    for (int i = 0; i < 2; ++i) {
        const auto paid = *client.Send(routes.collectAdReward, {i, offers[i].rewardDefinitionId});
        EXPECT_EQ(paid.definitionId, offers[i].rewardDefinitionId);
        EXPECT_GT(paid.user->adOffers[i].timeLeft, 0);
        // The request names the reward that the place shows now, so it is the waiting time that
        // refuses it.
        ExpectRefused(routes.collectAdReward, {{i, paid.user->adOffers[i].rewardDefinitionId}});
    }
}

TEST_F(ServerEconomy, TheAdOffersAreDifferent) {
    for (int i = 0; i < 20; ++i) {
        Pass(86400);
        const auto offers = client.User().adOffers;
        ASSERT_NE(offers[0].rewardDefinitionId, offers[1].rewardDefinitionId);
        // Taking the places in turn has each of them collected ten times beside the other.
        client.Send(routes.collectAdReward, {i % 2, offers[i % 2].rewardDefinitionId}).Check();
    }
}

TEST_F(ServerEconomy, TheCheckOfTheDataFindsWhatWouldMakeTheGameAskForEver) {
    Edit([](Call& call, Account&) {
        EXPECT_THAT(CheckServerData(), testing::IsEmpty());
        EXPECT_THAT(CheckPrices(), testing::IsEmpty());
        // The data has just passed the check, so the two faults below come from these changes: a
        // chest without a waiting time and a first area without a reward for ad offers.
        const_cast<EconomyDefinition&>(Economy()).adChestSeconds = 0;
        std::erase_if(const_cast<player::AreaDefinition*>(call.database.firstArea)->rewards,
                      [](const auto* reward) { return reward->conditionType == player::EConditionType::AD_OFFER; });
        EXPECT_THAT(CheckServerData(),
                    testing::ElementsAre(testing::HasSubstr("waiting time"), testing::HasSubstr("AD_OFFER")));
    });
}

}
}
