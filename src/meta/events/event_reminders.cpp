/*
 * Replaces the local notifications about game events and the event pass with ones that fit the
 * present state. Each function first deletes what it scheduled earlier and then works out the
 * delay in seconds from the time left.
 */
#include "meta/events/event_reminders.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/events/event_service.h"
#include "meta/events/game_event.h"
#include "meta/notifications/local_notifications.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

void AddPushNotification_GameEvents(INotificationService& service) {
    service.Delete(NotificationStorage::GAMEEVENT_START);
    service.Delete(NotificationStorage::GAMEEVENT_END);
    for (const auto& event : core::GlobalContext::GetService<EventService>()->GetEvents()) {
        // The cast gives null both for other kinds of data and for an event without data, so both
        // are skipped.
        const auto* const data = dynamic_cast<const GameEvent*>(event->data.get());
        if (!data || !event->state.HasLifeTime()) continue;
        const ui::SharedText title = data->definition.appearance->GetEventTitle();
        // The same timer serves both cases below: it runs to the start of a scheduled event and to
        // the end of a running one. Events in other states get no notification.
        const auto delay = static_cast<int>(event->state.Timer().SecondsLeft());
        if (event->state.Status() == EEventStatus::Scheduled) {
            service.SchedulePushNotification(NotificationStorage::GAMEEVENT_START,
                                             ui::LocalizedText("notification_event_started", title), delay);
        } else if (event->state.Status() == EEventStatus::Running) {
            service.SchedulePushNotification(NotificationStorage::GAMEEVENT_END,
                                             ui::LocalizedText("notification_event_finished", title), delay);
        }
    }
}

void AddPushNotification_EventPassEnding(INotificationService& service, engine::TimeSpan remainingDuration) {
    constexpr int secondsBeforeEnd = 24 * 3600;
    auto& logger = core::Logger<"AddPushNotification_EventPassEnding">();
    const auto remaining = static_cast<int>(remainingDuration.TotalSeconds());
    // Comes before the early return, so that no outdated reminder stays behind when less than a
    // day is left.
    service.Delete(NotificationStorage::EVENTPASS_ENDING);
    if (remaining < secondsBeforeEnd) {
        return logger.LogInfo("Event Pass ends in {0}s, push notification requires delay to be >= {1}s", remaining,
                              secondsBeforeEnd);
    }
    // With 90000 seconds left, the notification comes in 3600 seconds, a day before the end.
    // Exactly 86400 seconds give a delay of 0.
    const int delay = remaining - secondsBeforeEnd;
    logger.LogInfo("Scheduling season pass ending notification in {0}", delay);
    service.SchedulePushNotification(NotificationStorage::EVENTPASS_ENDING,
                                     ui::LocalizedText("label_eventPassEndsSoon_notification"), delay);
}

}
