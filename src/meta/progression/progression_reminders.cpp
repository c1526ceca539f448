/*
 * Schedules and deletes local notifications about the win count reward and quests. A notification
 * is known by its NotificationStorage id, so the function that adds one and the function that
 * removes it must use the same id. The reminders about things that already wait for the player
 * also depend on the session's length and the user's state. Delays are in seconds.
 */
#include "meta/progression/progression_reminders.h"

#include "meta/notifications/local_notifications.h"
#include "meta/progression/quests/quest_signals.h"
#include "meta/progression/win_count_reward.h"
#include "player/shared/reward.h"
#include "player/user.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

// After a very short session the player needs no reminder of what he has just seen.
static bool HasPlayedFor(double seconds) { return engine::The<engine::Clock>().SecondsSinceStart() >= seconds; }

void AddPushNotification_DWCRReadyToCollect(INotificationService& service, const player::User& user) {
    // Needs a session of at least 30 seconds and enough victories; reaching the required count
    // exactly is sufficient.
    if (!HasPlayedFor(30) || user.winCountRewardVictoryCount.Value() < WinCountRewardHelper::RequiredWinCount) return;
    // Clears an earlier entry with this id first, so that a repeated call restarts the delay of
    // six minutes instead of adding a second reminder.
    service.Delete(NotificationStorage::DWC_READY_TO_COLLECT);
    service.SchedulePushNotification(NotificationStorage::DWC_READY_TO_COLLECT,
                                     ui::LocalizedText("notification_dwc_ready_to_collect_message"), 360);
}

void RemovePushNotification_DWCRReadyToCollect(INotificationService& service) {
    service.Delete(NotificationStorage::DWC_READY_TO_COLLECT);
}

void AddPushNotification_WinCountRewardCommand(INotificationService& service, const player::User& user) {
    // The delay is the rest of the cooldown: if it lasted 3600 seconds and 600 had passed, the
    // message would come in 3000.
    service.SchedulePushNotification(NotificationStorage::DWC_AVAILABLE,
                                     ui::LocalizedText("notification_dwc_available_message"),
                                     WinCountRewardHelper::CooldownDuration - user.WinCountSecondsPassed());
}

void AddPushNotification_QuestNotStarted(INotificationService& service, const player::User& user) {
    // A reminder makes sense only if no quest is running and the current area still has one to do.
    // The session must have lasted three minutes, and the message comes after fifteen more.
    if (!HasPlayedFor(180) || user.HasRunningQuest() || !user.HasUnfinishedQuestInCurrentArea()) return;
    service.SchedulePushNotification(NotificationStorage::QUEST_READY_TO_START,
                                     ui::LocalizedText("notification_quest_ready_to_start_message"), 900);
}

void RemovePushNotification_QuestNotStarted(INotificationService& service) {
    service.Delete(NotificationStorage::QUEST_READY_TO_START);
}

void AddPushNotification_QuestStartedCommand(INotificationService& service, const player::MapReward& quest) {
    // Uses the time left at the moment of the call, so the message is due when the quest ends.
    service.SchedulePushNotification(NotificationStorage::QUEST_READY_TO_COLLECT,
                                     ui::LocalizedText("notification_quest_ready_to_collect_message"), quest.timeLeft);
}

void RemovePushNotification_QuestFinishedCommand(INotificationService& service, const MapSlotCollectionResult& result) {
    // The result may lack a received reward, hence the null check. Collecting something other than
    // a quest must leave the reminder of a running quest in place.
    const bool isQuest = result.receivedReward && result.receivedReward->conditionType == player::EConditionType::QUEST;
    if (isQuest && result.mapReward) service.Delete(NotificationStorage::QUEST_READY_TO_COLLECT);
}

}
