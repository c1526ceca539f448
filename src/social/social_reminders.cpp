/*
 * Schedules local notifications for two waiting times of the user, the friend bonus and the next
 * spell request. Each call reads the time left at that moment and hands it over as the delay.
 */
#include "social/social_reminders.h"

#include <algorithm>

#include "platform/notifications/local_notifications.h"
#include "player/user.h"
#include "ui/localization/localized_text.h"

namespace quintara::social {

using platform::NotificationStorage;

void AddPushNotification_CollectedFriendBonusCommand(platform::INotificationService& service,
                                                     const player::User& user) {
    // Needs a user whose friendObject is set.
    service.SchedulePushNotification(NotificationStorage::FRIEND_BONUS_READY_TO_COLLECT,
                                     ui::LocalizedText("notification_friend_bonus_ready_to_collect_message"),
                                     user.friendObject->friendBonusTimeLeft.Value());
}

void AddPushNotification_SpellRequestAvailable(platform::INotificationService& service, const player::User& user) {
    const player::Cooldown& cooldown = user.spellSharingStorage.requestCooldown;
    // Without a clan or a running cooldown there is nothing to announce.
    if (!user.clan || !cooldown.HasCooldown()) return;
    // The delay is at least 1800 seconds: a cooldown with 600 left is announced after 1800, one
    // with 7200 left after 7200.
    service.SchedulePushNotification(NotificationStorage::SPELL_REQUEST_READY_TO_START,
                                     ui::LocalizedText("notification_spell_request_ready_to_start_message"),
                                     std::max(static_cast<int>(cooldown.SecondsLeft()), 1800), true);
}

}
