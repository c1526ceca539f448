#include "meta/seasons/season_reminders.h"

#include <cmath>

#include "meta/notifications/local_notifications.h"
#include "meta/seasons/season_event_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

namespace {

constexpr struct {
    const char *type, *message;
    int secondsAfterEnd;
} seasonReminders[] = {
    // The server needs a moment to close the season.
    {"SEASON_RESET_REWARD_AVAILABLE", "notification_season_reset_reward_available_message", 60},
    {"SEASON_RESET_IMMINENT_DAY", "notification_season_reset_last_day_message", -24 * 3600},
    {"SEASON_RESET_IMMINENT_WEEK", "notification_season_reset_last_week_message", -7 * 24 * 3600},
};

}

void AddPushNotification_SeasonEnd::Execute() {
    auto* const service = FindNotificationService();
    if (!service || !core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded()) return;
    const auto* const area = player::Database().GetAreaDefinition(player::LocalUser().areaDefinitionId.Value());
    const auto season = core::GlobalContext::GetService<SeasonEventService>()->CurrentSeason();
    if (!area || !area->isEndgame || !season || season->state.Status() == EEventStatus::Finished) return;
    const auto secondsLeft = static_cast<int>(std::ceil(season->state.Timer().SecondsLeft()));
    for (const auto& [type, message, secondsAfterEnd] : seasonReminders) {
        service->Delete(type);
        service->SchedulePushNotification(type, ui::LocalizedText(message), secondsLeft + secondsAfterEnd);
    }
}

void RemovePushNotification_SeasonEnd::Execute(engine::TimeSpan) {
    auto* const service = FindNotificationService();
    if (!service) return;
    for (const auto& reminder : seasonReminders) service->Delete(reminder.type);
}

}
