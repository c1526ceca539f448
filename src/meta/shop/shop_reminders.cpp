/*
 * Schedules and deletes local notifications. The service knows each kind by its type string, so
 * scheduling and deleting have to use the same one; the two generic commands both get theirs from
 * CallToActionType.
 */
#include "meta/shop/shop_reminders.h"

#include "core/logging/log_manager.h"
#include "meta/notifications/local_notifications.h"
#include "player/game_state.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

void AddPushNotification_HeroKeysReadyToCollect(INotificationService& service, const player::User& user) {
    // The old one goes first, so that a changed cooldown replaces the time scheduled before.
    service.Delete(NotificationStorage::HERO_KEYS_READY_TO_COLLECT);
    service.SchedulePushNotification(NotificationStorage::HERO_KEYS_READY_TO_COLLECT,
                                     ui::LocalizedText("notification_hero_keys_ready_to_collect_message"),
                                     static_cast<int>(user.heroKeyPackageCooldown.SecondsLeft()), true);
}

void AddPushNotification_IdleRewardCollectedCommand(INotificationService& service, const player::User& user) {
    const player::Cooldown& cooldown = user.idleRewardStorage.cooldown;
    // Without a running cooldown there is no moment to announce, so nothing is scheduled.
    if (!cooldown.IsRunning()) return;
    service.SchedulePushNotification(NotificationStorage::IDLE_REWARD_READY_TO_COLLECT,
                                     ui::LocalizedText("notification_idle_reward_ready_to_collect_message"),
                                     static_cast<int>(cooldown.SecondsLeft()));
}

static std::string CallToActionType(int index) {
    return engine::Format("{0}_{1}", NotificationStorage::GENERIC_CALL_TO_ACTION, index);
}

void AddPushNotification_GenericCallToActionCommand::Execute() {
    auto* const service = FindNotificationService();
    if (!service || !core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded()) return;
    // Index 0 stands for 48 hours and index 1 for 168, which become 172800 and 604800 seconds.
    // Each has its own type, so both can be pending together.
    for (int index = 0; const int hours : {48, 168}) {
        const std::string type = CallToActionType(index++);
        service->Delete(type);
        core::Logger<AddPushNotification_GenericCallToActionCommand>().LogDebug(
            "Scheduling generic call to action notification in {0}hours", hours);
        service->SchedulePushNotification(type, ui::LocalizedText("notification_generic_call_to_action_message"),
                                          hours * 3600);
    }
}

void RemovePushNotification_GenericCallToActionCommand::Execute(engine::TimeSpan) {
    auto* const service = FindNotificationService();
    // Goes over the indexes 0 to 4, while the other command schedules 0 and 1; a longer list there
    // must stay within five. Without a service the loop ends at once.
    for (int index = 0; service && index < 5; ++index) service->Delete(CallToActionType(index));
}

}
