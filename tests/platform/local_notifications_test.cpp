/*
 * Schedules reminders through the notification service and reads them back from the substitute,
 * which keeps scheduled and shown ones apart. Passing time moves a due reminder from the first
 * list to the second. The pause signal plans reminders from the timers of the logged-in user, and
 * the return clears both lists. Scheduled() puts the remaining seconds before each text, so one
 * comparison covers times, texts and order.
 */
#include "platform/notifications/local_notifications.h"

#include "meta/events/event_service.h"
#include "platform/platform_world.h"
#include "player/game_database.h"
#include "player/reward_definitions.h"
#include "sdk/notifications.h"

namespace quintara::platform {
namespace {

class ReminderTest : public PlatformTest {
protected:
    // The type doubles as the text, which lets Scheduled() show which types are left.
    static void Schedule(const char* type, int delay, bool ignoreMinDelay = false) {
        GetService<INotificationService>()->SchedulePushNotification(type, ui::FixedLocalizedText(type), delay,
                                                                     ignoreMinDelay);
    }
    static std::vector<std::string> Scheduled() {  // "300 text", the next one first
        // Sorting by number puts 900 before 4000, which sorting the finished texts would not. The
        // multimap keeps reminders with equal delays.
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
    // A delay of 0 is refused even with the exception allowed. Without it 300 s is the least, so
    // 299 is refused and 300 accepted.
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
    // After 400 s the first event has been shown, the second has 500 s left and so has the quest.
    // Delete must reach the first two and spare the quest.
    devices.Pass(engine::TimeSpan::FromSeconds(400));
    EXPECT_EQ(The<sdk::Notifications>().shown.size(), 1u);
    GetService<INotificationService>()->Delete("event");
    EXPECT_THAT(The<sdk::Notifications>().shown, IsEmpty());
    EXPECT_THAT(Scheduled(), ElementsAre("500 quest"));

    devices.Restart();
    Schedule("other", 300);
    // Nothing was scheduled as "event" in this run. What was remembered from the last one must not
    // hit the new reminder, which might have been given the same id.
    GetService<INotificationService>()->Delete("event");
    EXPECT_THAT(Scheduled(), ElementsAre("300 other")) << "an id of the last run names nothing";
}

TEST_F(ReminderTest, TheStorageKeepsWhatStandsBeforeTheDamage) {
    // The data ends after the key B. The complete pair before it is kept, while B has no value and
    // counts as absent.
    The<engine::Preferences>().SetString("OneSignalNotifications",
                                         engine::ToBase64(engine::ToBytes(9, "A", "17", "B")));
    NotificationStorage storage;
    storage.Init();
    storage.AddNotification("C", "5");
    // Reading again shows that the added pair was saved in a form that can be loaded, in spite of
    // the earlier damage.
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
    user.heroKeyPackageCooldown.SetSecondsLeft(100);
    user.idleRewardStorage.SetCooldownTime(0, 4000);
    // This timer counts the time passed, so 5000 s of the day are left. The others are given the
    // time that remains.
    user.winCountRewardTimePassed.SetValue(86400 - 5000);
    user.friendObject->friendBonusTimeLeft.SetValue(6000);
    user.friendObject->friendBonusScore.SetValue(10);
    user.eventPassLifetime.SetSecondsLeft(90000);
    GoToBackground();
    using testing::MatchesRegex;
    // The last two entries come from no timer set here: they are due two and seven days after the
    // pause.
    EXPECT_THAT(Scheduled(),
                ElementsAre(MatchesRegex("100 .*keys.*"), MatchesRegex("4000 .*gift.*"), MatchesRegex("5000 .*daily.*"),
                            MatchesRegex("6000 .*friend.*"), MatchesRegex("90000 .*Pass.*"),
                            MatchesRegex("172800 .*miss.*"), MatchesRegex("604800 .*miss.*")));
    // Only the reminder at 100 s is due by now. The return must remove it from the shown ones as
    // well as cancel the rest.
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
    // The shortest time stands in the middle, so taking the first or the last slot would fail.
    // Each slot gets a hero of its own, and at() throws if the user has fewer than three.
    for (int hero = 0; const int timeLeft : {2000, 1000, 3000}) {
        const auto slot = user.mapSlots.emplace_back(std::make_shared<player::MapSlot>());
        // The reward holds a plain pointer to its slot, which stays valid because mapSlots shares
        // ownership of it.
        slot->activeMapReward = std::make_shared<player::MapReward>(player::MapReward{slot.get(), *quest});
        slot->activeMapReward->assignedHeroes = {user.heroStorage.GetHeroes().at(hero++).get()};
        slot->activeMapReward->timeLeft = timeLeft;
    }
    GoToBackground();
    EXPECT_THAT(Scheduled(), testing::Contains(HasSubstr("quest")).Times(1));
    EXPECT_THAT(Scheduled(), testing::Contains(testing::StartsWith("1000 Your heroes are back")));
}

TEST_F(ReminderTest, OnlyTheEndgameHearsOfTheSeasonsEnd) {
    player::User& user = devices.Login();
    const auto events = GetService<meta::EventService>();
    events->UpdateEventList(events->RegisterCompleteUpdate(), {});
    events->CreateOrUpdateEvent(
        events->RegisterCompleteUpdate(),
        {.uid = "1", .eventType = "SeasonEvent", .leftRunningTime = 2 * 86400, .hasLifetime = true});
    GoToBackground();
    EXPECT_THAT(Scheduled(), testing::Each(testing::Not(HasSubstr("season"))));
    // The return cancels the first set, so the second pause starts from an empty list.
    ComeBack();

    // The walk relies on an endgame area in the chain, as it has no other end.
    const auto* area = player::Database().firstArea;
    while (!area->isEndgame) area = area->nextArea;
    user.areaDefinitionId.SetValue(area->Id());
    GoToBackground();
    auto scheduled = Scheduled();
    std::erase_if(scheduled, [](const std::string& text) { return text.find("season") == text.npos; });
    // The season ends in 172800 s. One reminder comes a day before that, the other 60 s after it.
    EXPECT_THAT(scheduled, ElementsAre(testing::StartsWith("86400 "), testing::StartsWith("172860 ")));
}

}
}
