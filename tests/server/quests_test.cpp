/*
 * Follows quests from their start with a team of heroes to a paid skip or an advertisement's
 * bonus. The fixture puts the same long quest on two slots, so that a test can tell what belongs
 * to one quest from what holds for both. Refused calls are mixed with accepted ones, since much of
 * what is refused depends on what already runs.
 */
#include "backend/shared/rules.h"
#include "server/player_fixture.h"

namespace quintara::server {
namespace {

// A player with all heroes and a quest of 1,000 seconds with three places on the slot "1", which no map definition has.
struct ServerQuests : PlayerFixture {
    ServerQuests() {
        Cheat("unlockHeroes");
        // The authored data must hold a quest of more than an hour, because the search result is
        // used without a check.
        const auto isLong = [](const auto* reward) { return reward->questDetails && reward->durationInSeconds > 3600; };
        quest = *std::ranges::find_if(database->rewardDefinitions, isLong);
        PlaceQuest(1);
        PlaceQuest(2);
    }
    void PlaceQuest(int slotId) {
        Edit([&](Call&, Account& account) {
            // Three places, where -1 marks one without a hero.
            account.progress.slots[slotId] = SlotReward{.rewardId = quest->Id(), .heroSlots = {-1, -1, -1}};
        });
    }
    SlotReward Quest() {
        SlotReward found;
        Edit([&](Call&, Account& account) { found = *account.progress.slots.at(1); });
        return found;
    }

    const player::RewardDefinition* quest = nullptr;
    // Both read the database pointer, which the base class has set before these members are
    // initialised.
    const int hero = StartHero().Id(), other = OtherHero().Id();
};

TEST_F(ServerQuests, AQuestNeedsUnlockedAndFreeHeroesAndRunsAlone) {
    // In order: an unknown slot, no heroes, an empty first place, a hero named twice, an unknown
    // hero, and four places where the quest has three. A gap further back is allowed, as the next
    // call shows.
    ExpectRefused(routes.startQuest, {{"9", {hero}},
                                      {"1", {}},
                                      {"1", {-1, hero}},
                                      {"1", {hero, hero}},
                                      {"1", {hero, 12345}},
                                      {"1", {hero, -1, -1, other}}});
    client.Send(routes.startQuest, {"1", {hero, -1, other}}).Check();
    EXPECT_THAT(Quest().assignedHeroes, testing::ElementsAre(hero, -1, other));
    ExpectRefused(routes.startQuest, {{"1", {hero}}, {"2", {hero}}});

    Edit([](Call& call, Account& account) { account.wallet.eventPassEndsAt = call.now + 60; });
    ExpectRefused(routes.startQuest, {{"2", {other}}});
    // With the event pass running, the second quest was still refused because its hero was busy.
    // Giving slot 1 another hero frees that one, and both quests can then run.
    Edit([](Call&, Account& account) { account.progress.slots.at(1)->assignedHeroes = {12}; });
    client.Send(routes.startQuest, {"2", {other}}).Check();
}

TEST_F(ServerQuests, ASkipCostsWhatTheGameHasShownButNeverLess) {
    Edit([](Call&, Account& account) { account.wallet.hardCurrency = 1000; });
    client.Send(routes.startQuest, {"1", {hero}}).Check();
    Pass(quest->durationInSeconds / 2.0);
    const int price = backend::rules::SkipPrice(*quest, quest->durationInSeconds / 2);
    // Above 1, so that the offer of price - 1 below is still a positive number and is refused for
    // being too low.
    ASSERT_GT(price, 1);
    ExpectRefused(routes.speedUpQuest, {{"1", price - 1}, {"1", -5}, {"2", price}});
    // An offer above the price is accepted but charged at the price. With a price of 10, an offer
    // of 13 leaves 990 of 1000, plus the gems that the quest itself brings.
    const auto paid = *client.Send(routes.speedUpQuest, {"1", price + 3});
    EXPECT_EQ(paid.user->hardCurrency, 1000 - price + paid.hardCurrency);
    EXPECT_EQ(paid.definitionId, quest->Id());
    EXPECT_EQ(Counter(*paid.user, "QuestFinished"), 1);
    ExpectRefused(routes.speedUpQuest, {{"1", price}});
}

TEST_F(ServerQuests, AnAdRaisesTheBonusOfOneQuestAndThenRests) {
    const auto user = *client.Send(routes.questAdBonus, {"1"});
    EXPECT_EQ(Quest().bonusCounter, 1);
    EXPECT_GT(user.questBonusTimeLeft, 0);
    // The wait is shared: after the bonus for slot 1, slot 2 is refused as well until the time
    // left has passed.
    ExpectRefused(routes.questAdBonus, {{"1"}, {"2"}, {"9"}});
    Pass(user.questBonusTimeLeft);
    client.Send(routes.questAdBonus, {"2"}).Check();
}

}
}
