/*
 * Checks reminders from being scheduled to being shown, deleted or handed to the desktop. Tests
 * schedule through the notification service or by sending the game to the background, then read
 * what the SDK holds, on a clock that they move themselves. Two tests put scripts in place of the
 * desktop's tools; these run as real processes, so the tests also wait in real time. The last
 * three log a player in, set up timers, quests or events, and compare the delays that follow.
 */
#include "meta/notifications/local_notifications.h"

#include <SDL.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "meta/events/event_service.h"
#include "meta/progression/progression_reminders.h"
#include "meta/progression/quests/quest_signals.h"
#include "platform/platform_world.h"
#include "player/game_database.h"
#include "player/reward_definitions.h"
#include "player/shared/reward.h"
#include "scratch_folder.h"
#include "sdk/notifications.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetService;
using engine::The;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::MatchesRegex;

class ReminderTest : public platform::PlatformTest {
protected:
    static void Schedule(const char* type, int delay, bool ignoreMinDelay = false) {
        GetService<INotificationService>()->SchedulePushNotification(type, ui::FixedLocalizedText(type), delay,
                                                                     ignoreMinDelay);
    }
    static std::vector<std::string> Scheduled() {  // "300 text", the next one first
        // The multimap sorts by the seconds left and keeps reminders that are due at the same
        // time. Rounding hides fractions of a second between scheduling and reading.
        std::multimap<long, std::string> byDelay;
        for (const auto& [id, each] : The<sdk::Notifications>().scheduled) {
            byDelay.emplace(std::lround((each.fireTime - The<engine::Clock>().UtcNow()).TotalSeconds()), each.text);
        }
        std::vector<std::string> texts;
        for (const auto& [delay, text] : byDelay) texts.push_back(engine::Format("{0} {1}", delay, text));
        return texts;
    }
};

TEST_F(ReminderTest, ShortDelaysAreRefusedUnlessAllowed) {
    // The permission lifts the minimum of 300 but not the need for a delay: 0 is refused, while 30
    // is accepted.
    Schedule("now", 0, true);
    Schedule("soon", 299);
    Schedule("urgent", 30, true);
    Schedule("later", 300);
    EXPECT_THAT(Scheduled(), ElementsAre("30 urgent", "300 later"));
}

TEST_F(ReminderTest, DeleteReachesAllOfItsTypeScheduledOrShown) {
    Schedule("event", 300);
    Schedule("event", 900);
    Schedule("quest", 900);
    // At 400 the first event has been shown and the second is still waiting, so one Delete has to
    // reach both places. The quest has 900 - 400 = 500 left.
    devices.Pass(engine::TimeSpan::FromSeconds(400));
    EXPECT_EQ(The<sdk::Notifications>().shown.size(), 1u);
    GetService<INotificationService>()->Delete("event");
    EXPECT_THAT(The<sdk::Notifications>().shown, IsEmpty());
    EXPECT_THAT(Scheduled(), ElementsAre("500 quest"));

    // Ids remembered from before the restart must not hit a reminder of the new run, even if it
    // was given the same id.
    devices.Restart();
    Schedule("other", 300);
    GetService<INotificationService>()->Delete("event");
    EXPECT_THAT(Scheduled(), ElementsAre("300 other")) << "an id of the last run names nothing";
}

// Takes the place of the desktop's tools, and notes how they are called.
class FakeTools {
public:
    FakeTools() {
        for (const char* name : {"systemd-run", "systemctl", "notify-send", "dbus-send"}) {
            // Each script appends its own name and arguments to the file "calls" beside it, then
            // prints 17, which stands in for the id that notify-send reports.
            std::ofstream(folder.path / name) << "#!/bin/sh\necho ${0##*/} \"$@\" >> ${0%/*}/calls\necho 17\n";
            std::filesystem::permissions(folder.path / name, std::filesystem::perms::owner_all);
        }
        // The folder goes in front of the old PATH, so the fakes are found first while the shell's
        // own tools stay within reach. The destructor puts the old value back.
        setenv("PATH", (folder.path.string() + ":" + path).c_str(), 1);
    }
    ~FakeTools() { setenv("PATH", path.c_str(), 1); }

    // Returns a set, so equal calls count once and the order is alphabetical, not that of time:
    // systemctl comes before systemd-run, and dbus-send before notify-send.
    std::set<std::string> Calls() const {
        std::set<std::string> calls;
        std::ifstream file(folder.path / "calls");
        for (std::string line; std::getline(file, line);) calls.insert(line);
        return calls;
    }

private:
    const ScratchFolder folder;
    const std::string path = std::getenv("PATH");
};

TEST_F(ReminderTest, WhatIsScheduledAtTheEndGoesToTimersThatTheNextStartCancels) {
    const FakeTools tools;
    The<sdk::Notifications>().KeepAfterQuit("preferences.db");
    usleep(100000);
    EXPECT_THAT(tools.Calls(), IsEmpty()) << "a game that is refused has no frame, and cancels nothing";
    // The first frame is what cancels the timers left by the run before.
    devices.Frames(1);
    Schedule("It costs $5", 900);
    The<engine::Application>().OnQuit.Dispatch();
    // The tools run outside this process, so their calls are polled for, up to 300 times 10 ms or
    // about 3 seconds.
    for (int i = 0; i < 300 && tools.Calls().size() < 2; ++i) usleep(10000);
    // The dollar sign must arrive doubled, because systemd expands variables in a command line and
    // reads $$ as one plain dollar.
    EXPECT_THAT(tools.Calls(),
                ElementsAre(MatchesRegex("systemctl --user stop quintara-[0-9a-f]+-\\*.timer"),
                            MatchesRegex("systemd-run --user .*--unit=quintara-[0-9a-f]+-[0-9]+ "
                                         "--on-calendar=[-0-9]+ [:0-9]+ UTC notify-send -- .*It costs \\$\\$5")));
}

TEST_F(ReminderTest, WhatTheDesktopShowsGoesWhenThePlayerIsBack) {
    const FakeTools tools;
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_InitSubSystem(SDL_INIT_VIDEO);  // a window that nobody looks at
    Schedule("quest", 300);
    devices.Pass(engine::TimeSpan::FromSeconds(301));
    // Frames keep the game running while the tools work. The player returns in round 20, at least
    // 200 ms in, which gives notify-send time to report its id; the closing call must then name
    // that id, 17.
    for (int i = 0; i < 300 && tools.Calls().size() < 2; ++i) {
        devices.Frames(1);
        usleep(10000);
        if (i == 20) ComeBack();
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    EXPECT_THAT(tools.Calls(),
                ElementsAre(testing::AllOf(HasSubstr("CloseNotification"), testing::EndsWith("uint32:17")),
                            testing::AllOf(HasSubstr("notify-send --print-id"), HasSubstr("quest"))));
}

TEST_F(ReminderTest, TheStorageKeepsWhatStandsBeforeTheDamage) {
    // The count promises 9 entries, but only A with 17 is whole, and B has no value. The second
    // Init reads back what adding C saved, so it shows that A survived the damage and the
    // rewriting.
    The<engine::Preferences>().SetString("OneSignalNotifications",
                                         engine::ToBase64(engine::ToBytes(9, "A", "17", "B")));
    NotificationStorage storage;
    storage.Init();
    storage.AddNotification("C", "5");
    storage.Init();
    EXPECT_EQ(storage.GetNotification("A"), "17");
    EXPECT_EQ(storage.GetNotification("B"), std::nullopt);
    EXPECT_EQ(storage.RemoveNotification("C"), "5");
}

TEST_F(ReminderTest, TheBackgroundSchedulesThePlayersRemindersAndTheReturnCancelsThem) {
    GoToBackground();
    EXPECT_THAT(Scheduled(), IsEmpty()) << "nobody is logged in";
    ComeBack();

    player::User& user = devices.Login();
    // The 100 seconds lie below the usual minimum of 300, yet this reminder is expected all the
    // same.
    user.heroKeyPackageCooldown.SetSecondsLeft(100);
    user.idleRewardStorage.SetCooldownTime(0, 4000);
    // This timer counts the time passed, so 86400 - 5000 leaves 5000 of the day.
    user.winCountRewardTimePassed.SetValue(86400 - 5000);
    user.friendObject->friendBonusTimeLeft.SetValue(6000);
    user.friendObject->friendBonusScore.SetValue(10);
    user.eventPassLifetime.SetSecondsLeft(90000);
    GoToBackground();
    // The pass is announced a day before it ends: 90000 - 86400 = 3600. The last two do not come
    // from a timer set above; they are due after 2 and 7 days away.
    EXPECT_THAT(Scheduled(),
                ElementsAre(MatchesRegex("100 .*keys.*"), MatchesRegex("3600 .*Pass.*"), MatchesRegex("4000 .*gift.*"),
                            MatchesRegex("5000 .*daily.*"), MatchesRegex("6000 .*friend.*"),
                            MatchesRegex("172800 .*miss.*"), MatchesRegex("604800 .*miss.*")));
    // Only the reminder due at 100 has been shown by now, so the return has to clear the shown one
    // as well as those still waiting.
    devices.Pass(engine::TimeSpan::FromSeconds(200));
    EXPECT_EQ(The<sdk::Notifications>().shown.size(), 1u);
    ComeBack();
    EXPECT_THAT(Scheduled(), IsEmpty());
    EXPECT_THAT(The<sdk::Notifications>().shown, IsEmpty());
}

TEST_F(ReminderTest, OfSeveralQuestsTheFirstToEndIsAnnounced) {
    player::User& user = devices.Login();
    const auto& rewards = player::Database().rewardDefinitions;
    const auto quest =
        std::ranges::find(rewards, player::EConditionType::QUEST, &player::RewardDefinition::conditionType);
    ASSERT_NE(quest, rewards.end());
    user.mapSlots.clear();
    // The shortest time is in the middle, so neither the first nor the last slot would give the
    // right answer by chance. Each quest gets a hero of its own.
    for (int hero = 0; const int timeLeft : {2000, 1000, 3000}) {
        const auto slot = user.mapSlots.emplace_back(std::make_shared<player::MapSlot>());
        slot->activeMapReward = std::make_shared<player::MapReward>(player::MapReward{slot.get(), *quest});
        slot->activeMapReward->assignedHeroes = {user.heroStorage.GetHeroes().at(hero++).get()};
        slot->activeMapReward->timeLeft = timeLeft;
    }
    GoToBackground();
    EXPECT_THAT(Scheduled(), testing::Contains(HasSubstr("quest")).Times(1));
    EXPECT_THAT(Scheduled(), testing::Contains(testing::StartsWith("1000 Your heroes are back")));

    const auto reward = std::make_shared<player::Reward>();
    const MapSlotCollectionResult collected{user.mapSlots.at(1)->activeMapReward, reward};
    // The order matters: a reward of another kind must leave the reminder in place, and only then
    // does the quest's own reward remove it.
    for (const auto& [condition, left] :
         {std::pair(player::EConditionType::NONE, 1), {player::EConditionType::QUEST, 0}}) {
        reward->conditionType = condition;
        RemovePushNotification_QuestFinishedCommand(*GetService<INotificationService>(), collected);
        EXPECT_THAT(Scheduled(), testing::Contains(HasSubstr("Your heroes are back")).Times(left));
    }
}

TEST_F(ReminderTest, OnlyTheEndgameHearsOfTheSeasonsEnd) {
    player::User& user = devices.Login();
    const auto events = GetService<EventService>();
    events->UpdateEventList(events->RegisterCompleteUpdate(), {});
    events->CreateOrUpdateEvent(
        events->RegisterCompleteUpdate(),
        {.uid = "1", .eventType = "SeasonEvent", .leftRunningTime = 2 * 86400, .hasLifetime = true});
    GoToBackground();
    EXPECT_THAT(Scheduled(), testing::Each(testing::Not(HasSubstr("season"))));
    ComeBack();

    // Follows the chain of areas to the endgame, as the same event gave no reminder in the
    // player's earlier area.
    const auto* area = player::Database().firstArea;
    while (!area->isEndgame) area = area->nextArea;
    user.areaDefinitionId.SetValue(area->Id());
    GoToBackground();
    auto scheduled = Scheduled();
    // The player's other reminders are dropped, so the check can demand exactly two: one a day
    // before the end, 172800 - 86400 = 86400, and one a minute after it, 172860.
    std::erase_if(scheduled, [](const std::string& text) { return text.find("season") == text.npos; });
    EXPECT_THAT(scheduled, ElementsAre(testing::StartsWith("86400 "), testing::StartsWith("172860 ")));
}

}
}
