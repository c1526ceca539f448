/*
 * Checks what a player's statistics are good for: the profile that others see, the milestones that
 * pay gems and the daily chest for wins. Wins come from real matches where the counting itself
 * matters, and are otherwise written into the account with Edit. Rewards are then claimed through
 * the routes and compared with the balance before.
 */
#include <gtest/gtest.h>

#include "server/player_fixture.h"
#include "server/timers.h"

namespace quintara::server {
namespace {

using player::EPlayerStatTypes;
using Profiles = PlayerFixture;

TEST_F(Profiles, OthersSeeNameScoreAndStatisticsByTag) {
    Play(victory);
    const backend::BackendUser own = client.User();
    TestClient visitor{server};
    visitor.Login();

    const auto seen = *visitor.Send(routes.getPublicProfile, {own.tag});
    EXPECT_EQ(engine::ToJson(seen.score), engine::ToJson(own.scoreObject));
    EXPECT_EQ(seen.publicProfile.tag, own.tag);
    // Counter expects a whole user, so the visitor's view is wrapped in one that has nothing but
    // the public profile.
    EXPECT_EQ(Counter({.publicProfile = seen.publicProfile}, "MatchWon"), 1);
    // The account's id is refused like an unknown tag: a profile is found by its tag alone.
    ExpectRefused(routes.getPublicProfile, {{""}, {"NOBODY"}, {own.id}, {"' OR '1'='1"}});
}

TEST_F(Profiles, EachMilestoneIsPaidOnceAndInOrder) {
    Edit([](Call&, Account& account) {
        // The first number is the count, the second how many milestones have been paid. Fifty wins
        // reach two milestones, which pay 5 and then 15 gems, and a third claim is refused.
        account.statistics[EPlayerStatTypes::MatchWon] = {50, 0};
        account.statistics[EPlayerStatTypes::MatchLost] = {50, 0};
        account.statistics[EPlayerStatTypes::MatchPlayed] = {1'000'000, 99};
        account.statistics[EPlayerStatTypes::QuestFinished] = {1'000'000, -1};
    });
    const int before = client.User().hardCurrency;
    EXPECT_EQ(client.Send(routes.collectAchievementReward, {"MatchWon"})->user->hardCurrency, before + 5);
    EXPECT_EQ(client.Send(routes.collectAchievementReward, {"MatchWon"})->user->hardCurrency, before + 5 + 15);

    ExpectRefused(routes.collectAchievementReward, {
                                                       {"MatchWon"},       // the third is not reached
                                                       {"BossfightsWon"},  // never counted
                                                       {"MatchLost"},      // has no milestones
                                                       {"MatchPlayed"},    // all are paid
                                                       {"QuestFinished"},  // a cheat has left a negative count
                                                       {"NoSuchStatistic"},
                                                       {""},
                                                   });
}

TEST_F(Profiles, TheDailyChestNeedsFiveWinsAndThenRestsForADay) {
    for (int wins = 0; wins < 5; ++wins) {
        // Asked before each win, so the chest is refused with 0, 1, 2, 3 and 4 wins and opens with
        // the fifth.
        EXPECT_TRUE(client.Send(routes.collectWinCountReward).IsRefused());
        Play(victory);
    }
    const int gold = client.User().softCurrency;
    const auto paid = *client.Send(routes.collectWinCountReward);
    EXPECT_GT(paid.user->softCurrency, gold);
    EXPECT_EQ(paid.user->winCountRewardVictoryCount, 0);
    EXPECT_EQ(paid.user->winCountRewardTimePassed, 0);
    EXPECT_EQ(Counter(*paid.user, "WinCountCollected"), 1);

    EXPECT_TRUE(client.Send(routes.collectWinCountReward).IsRefused());

    // Puts the five wins back, so that time alone stands in the way: a minute short of the day is
    // refused, the full day is paid.
    Edit([](Call&, Account& account) { account.timers.dailyChestWins = 5; });
    Pass(daySeconds - 60);
    EXPECT_TRUE(client.Send(routes.collectWinCountReward).IsRefused());
    Pass(60);
    EXPECT_EQ(Counter(*client.Send(routes.collectWinCountReward)->user, "WinCountCollected"), 2);
}

}
}
