/*
 * Schedules and cancels the push notifications around the end of the current season. Both commands
 * walk the same table, and a row's type is the key under which its notification is scheduled and
 * deleted, so a new row is handled by both. Scheduling depends on the player's area and the
 * season's timer, while removal needs just the notification service.
 */
#include "meta/seasons/season_reminders.h"

#include <cmath>

#include "core/logging/log_manager.h"
#include "meta/notifications/local_notifications.h"
#include "meta/seasons/season_event_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

namespace {

// The offset counts from the end of the season, so a negative one lies before it.
constexpr struct {
    const char *type, *message;
    int secondsAfterEnd;
    const char* logText;
} seasonReminders[] = {
    // The server needs a moment to close the season.
    {"SEASON_RESET_REWARD_AVAILABLE", "notification_season_reset_reward_available_message", 60,
     "Scheduling season reset notification in {0}min, including a {1}s delay to account for season end server "
     "calculations."},
    {"SEASON_RESET_IMMINENT_DAY", "notification_season_reset_last_day_message", -24 * 3600,
     "Scheduling season reset imminent (day) notification in {0}min."},
    {"SEASON_RESET_IMMINENT_WEEK", "notification_season_reset_last_week_message", -7 * 24 * 3600,
     "Scheduling season reset imminent (week) notification in {0}min."},
};

}

// When a condition fails, it returns before the loop and leaves earlier reminders as they are.
void AddPushNotification_SeasonEnd::Execute() {
    auto* const service = FindNotificationService();
    if (!service || !core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded()) return;
    const auto* const area = player::Database().GetAreaDefinition(player::LocalUser().areaDefinitionId.Value());
    const auto season = core::GlobalContext::GetService<SeasonEventService>()->CurrentSeason();
    if (!area || !area->isEndgame || !season || season->state.Status() == EEventStatus::Finished) return;
    const auto secondsLeft = static_cast<int>(std::ceil(season->state.Timer().SecondsLeft()));
    for (const auto& [type, message, secondsAfterEnd, logText] : seasonReminders) {
        // With 90000s left the delays are 90060s, 3600s and -514800s, logged as 1501min, as 60min
        // and not at all.
        const int delay = secondsLeft + secondsAfterEnd;
        // Clears the reminder of an earlier run, whose delay may be outdated.
        service->Delete(type);
        if (delay > 0) core::Logger<AddPushNotification_SeasonEnd>().LogDebug(logText, delay / 60, secondsAfterEnd);
        service->SchedulePushNotification(type, ui::LocalizedText(message), delay);
    }
}

void RemovePushNotification_SeasonEnd::Execute(engine::TimeSpan) {
    auto* const service = FindNotificationService();
    if (!service) return;
    for (const auto& reminder : seasonReminders) service->Delete(reminder.type);
}

}
