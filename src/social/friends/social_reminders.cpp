/*
 * Schedules one notification for a friend bonus that is ready and one for the next spell request.
 * Both functions return early if there is nothing to remind of, and both take the delay from a
 * cooldown.
 */
#include "social/friends/social_reminders.h"

#include <algorithm>

#include "meta/notifications/local_notifications.h"
#include "player/user.h"
#include "social/friends/friend_bonus_service.h"
#include "ui/localization/localized_text.h"

namespace quintara::social {

using meta::NotificationStorage;

// Reminds only of an earned bonus. If the score is below the lowest tier, the day ends without a bonus.
void AddPushNotification_CollectedFriendBonusCommand(meta::INotificationService& service) {
    const auto bonus = core::GlobalContext::GetService<FriendBonusService>();
    const FriendBonusSnapshot current = bonus->GetCurrent();
    const bool isEarned = backend::rules::ReachedFriendBonusTier(bonus->Tiers(), current.score);
    // A collected bonus needs no reminder, even though its tier was reached.
    if (!isEarned || current.state == EFriendBonusStates::Collected) return;
    service.SchedulePushNotification(NotificationStorage::FRIEND_BONUS_READY_TO_COLLECT,
                                     ui::LocalizedText("notification_friend_bonus_ready_to_collect_message"),
                                     static_cast<int>(bonus->friendBonusCooldown.SecondsLeft()));
}

void AddPushNotification_SpellRequestAvailable(meta::INotificationService& service, const player::User& user) {
    const player::Cooldown& cooldown = user.spellSharingStorage.requestCooldown;
    // Spell requests belong to a clan, and without a cooldown there is no end to wait for.
    if (!user.clan || !cooldown.HasCooldown()) return;
    // Waits at least 1800 seconds, which is half an hour: with 600 seconds left the delay becomes
    // 1800, with 7200 it stays 7200.
    service.SchedulePushNotification(NotificationStorage::SPELL_REQUEST_READY_TO_START,
                                     ui::LocalizedText("notification_spell_request_ready_to_start_message"),
                                     std::max(static_cast<int>(cooldown.SecondsLeft()), 1800), true);
}

}
