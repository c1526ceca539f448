/*
 * Plays through the life of an achievement on a simulated device with its server: a statistic
 * grows, milestones complete, banners announce them and the player collects gems. The fixture
 * listens to three signals and keeps what it heard, so the tests can tell a completed milestone
 * from one that was also announced. Statistics are changed by cheats, directly on the client or on
 * the server, and the difference decides whether a later collect is paid or refused.
 */
#include "cheats/debug/achievement_debugger.h"
#include "meta/achievements/achievements_dialog.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/profile/dialog_devices.h"
#include "meta/profile/player_stat_list_widget.h"
#include "meta/rewards/reward_service.h"
#include "player/player_profile.h"
#include "server/call.h"
#include "server/economy.h"
#include "ui/dialogs/notification_signals.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using testing::IsEmpty;

struct Achievements : DialogDevices {
    Achievements() {
        GetSignal<ui::ShowIngameNotificationSignal>().AddListener(
            [this](const ui::IngameNotificationContext& banner) { banners.push_back(banner.messageText.Localize()); });
        GetSignal<AchievementCompletedSignal>().AddListener([this](auto&, auto&) { ++completed; });
        // The signal says whether the currency bar follows the balance by itself, so the bar
        // counts as held while that is false.
        GetSignal<ToggleCurrencyAutoUpdateSignal>().AddListener([this](auto&, bool follows) { isBarHeld = !follows; });
    }

    static player::PlayerStat& Wins() {
        return *player::LocalUser().publicProfile->GetStat(player::EPlayerStatTypes::MatchWon);
    }
    static int Gems() { return player::LocalUser().hardCurrency.Amount(); }
    PlayerStatListWidget& OpenList() {
        return *Open<AchievementsDialog>().Object().GetBelow<PlayerStatListWidget>(false);
    }

    std::vector<std::string> banners;
    int completed = 0;
    bool isBarHeld = false;
};

TEST_F(Achievements, AStatisticShowsItsNextMilestoneOrItsLast) {
    // A row starts with the counter and the rewards already collected. With 25 wins and one reward
    // collected, the second milestone at 50 is next, which gives a progress of 25 / 50 = 0.5. With
    // all four collected nothing more is required, yet the last task stays on show. A negative
    // counter gives no progress below 0, and a collected count of -1 makes nothing collectable,
    // whatever the counter.
    const struct {
        int counter, collected;
        int level, required, gems;
        float progress;
        bool isCollectable;
        const char* task;
    } cases[] = {
        {-3, 0, 1, 5, 5, 0, false, "Win 5 duels."},       {5, 0, 1, 5, 5, 1, true, "Win 5 duels."},
        {25, 1, 2, 50, 15, 0.5f, false, "Win 50 duels."}, {2000, 4, 4, 0, 100, 1, false, "Win 1,000 duels."},
        {2000, -1, 0, 0, 5, 1, false, "Win 5 duels."},
    };
    for (const auto& c : cases) {
        player::PlayerStat& stat = Wins();
        stat.Update(c.counter, c.collected);
        EXPECT_EQ(std::tuple(stat.Level(), stat.RequiredScore(), stat.GemReward(), stat.LevelProgress(),
                             stat.IsRewardCollectable(), stat.Task().Localize()),
                  std::tuple(c.level, c.required, c.gems, c.progress, c.isCollectable, std::string(c.task)));
    }
}

TEST_F(Achievements, ABlockedTypeWaitsUntilItIsForcedAndStaysBlocked) {
    const cheats::AchievementDebugger wins(player::EPlayerStatTypes::MatchWon);
    // 60 wins pass the milestones at 5 and 50, so two completions are signalled at once while
    // their banners are held back.
    wins.Set(true, 60, 0);
    EXPECT_EQ(completed, 2);
    EXPECT_THAT(banners, IsEmpty());
    wins.ForceUpdate();
    wins.ForceUpdate();
    // The exchange empties the list, so that the next expectations see only banners that came
    // later.
    EXPECT_THAT(std::exchange(banners, {}), ElementsAre("Win 5 duels.", "Win 50 duels."));

    wins.BlockType();
    // 60 + 190 = 250 reaches the third milestone, and the 1,000 set below reaches the fourth. The
    // completions therefore add up to 4 although the third banner comes late.
    wins.Change(true, 190, 0);
    wins.UnblockType();  // the core context still blocks it
    EXPECT_THAT(banners, IsEmpty());
    wins.ForceUnblock();
    wins.Set(true, 1000, 0);
    EXPECT_THAT(banners, ElementsAre("Win 250 duels.", "Win 1,000 duels."));
    EXPECT_EQ(completed, 4);
}

TEST_F(Achievements, ThoseOfALateVictoryAreAnnouncedWithItsReward) {
    cheats::AchievementDebugger(player::EPlayerStatTypes::MatchWon).Set(true, 5, 0);
    cheats::AchievementDebugger(player::EPlayerStatTypes::HeroRankReached).Set(true, 4, 0);
    EXPECT_THAT(banners, IsEmpty());
    const auto reward = std::make_shared<player::Reward>();
    reward->conditionType = player::EConditionType::MATCH_REWARD;
    // Scheduling a match reward releases the banners of both statistics, in the order in which
    // they were reached.
    ScheduleRewardMapTransitionCommand(reward);
    EXPECT_THAT(banners, ElementsAre("Win 5 duels.", "Reach rank 4 with a hero."));
}

TEST_F(Achievements, WhatWasReachedBeforeTheStartIsNotAnnounced) {
    Cheat("increasePlayerStat", {player::EPlayerStatTypes::MatchPlayed, 100'000, 0});
    EXPECT_GT(completed, 0);

    Restart();
    bool isAnnounced = false;
    // These listeners are added after the restart but before the login, so that anything announced
    // during the login itself would be heard.
    GetSignal<AchievementCompletedSignal>().AddListener([&](auto&, auto&) { isAnnounced = true; });
    GetSignal<ui::ShowIngameNotificationSignal>().AddListener([&](auto&) { isAnnounced = true; });
    Login();
    FetchUser();
    server->WithAccount(player::LocalUser().playerId.id, [](server::Call& call) {  // as from another device
        // Five wins reach the first milestone, but only on the server. The client learns of them
        // with the second login, which has to take over the score silently.
        server::Count(call.Caller(), player::EPlayerStatTypes::MatchWon, 5);
    });
    Login();
    EXPECT_EQ(Wins().Score(), 5);
    EXPECT_FALSE(isAnnounced);
}

TEST_F(Achievements, TapsBeyondTheReachedMilestonesPayNothing) {
    Cheat("increasePlayerStat", {player::EPlayerStatTypes::MatchWon, 50, 0});
    const int before = Gems();
    PlayerStatListWidget& list = OpenList();
    // 50 wins make two milestones collectable, worth 5 + 15 = 20 gems. The third and fourth tap
    // find nothing left to collect, and the gems are added before the server has answered.
    for (int tap = 0; tap < 4; ++tap) list.OnCollect(Wins(), {});
    EXPECT_EQ(Gems(), before + 20);
    EXPECT_TRUE(isBarHeld);

    Settle();
    // Fetching the user replaces the client's own reckoning with the server's, which must come to
    // the same 20 gems.
    FetchUser();
    EXPECT_EQ(Gems(), before + 20);
    EXPECT_EQ(Wins().CollectedRewards(), 2);
    EXPECT_FALSE(isBarHeld);
    EXPECT_THAT(Current().popups, IsEmpty());
}

TEST_F(Achievements, RefusedCollectsAreTakenBack) {
    Wins().Update(50, 0);  // the server knows of no win
    const int before = Gems();
    PlayerStatListWidget& list = OpenList();
    list.OnCollect(Wins(), {});
    list.OnCollect(Wins(), {});
    // Both collects are booked on the client first. The bar is released once they have been
    // answered, and by then the gems and the collected count must be back where they were.
    RunUntil([&] { return !isBarHeld; });
    EXPECT_EQ(Gems(), before);
    EXPECT_EQ(Wins().CollectedRewards(), 0);
}

}
}
