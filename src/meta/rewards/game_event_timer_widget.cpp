/*
 * Keeps a season's name, emblem and countdown up to date. A change of season arrives through a
 * signal and goes to UpdateGameEvent, which stores the event and redraws everything. Between
 * changes, the FollowEvent routine redraws just the time text from the same stored event.
 */
#include "meta/rewards/game_event_timer_widget.h"

#include "app/services/timer_service.h"
#include "meta/seasons/endgame_rules_dialog.h"
#include "meta/seasons/season_event_service.h"
#include "player/game_database.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::meta {

void GameEventTimerWidget::Describe(engine::Description<GameEventTimerWidget>& d) {
    using D = GameEventTimerWidget;
    d.Base<AWidget>().Fields<&D::eventNameText, &D::eventTimerText, &D::emblem, &D::clickArea>();
}

void GameEventTimerWidget::InitializeWidget() {
    clickArea->OnClick.Add([] { ui::OpenDialog<EndgameRulesDialog>(); });
    core::GlobalContext::GetSignal<CurrentSeasonEventChangedSignal>().AddListener(
        engine::Bind<&GameEventTimerWidget::UpdateGameEvent>(this));
    // The signal reports changes, so the season that is already current has to be fetched once by
    // hand.
    UpdateGameEvent(core::GlobalContext::GetService<SeasonEventService>()->CurrentSeason());
}

void GameEventTimerWidget::UpdateGameEvent(const std::shared_ptr<Event>& season) {
    // Must come before UpdateText, which reads currentEvent and not the parameter.
    currentEvent = season;
    emblem->Object().SetActive(season != nullptr);
    eventNameText->SetText(season ? ui::SharedText(ui::LocalizedText(SeasonOf(*season).seasonName)) : ui::EmptyText());
    if (season) emblem->LoadSprite(SeasonOf(*season).emblem);
    UpdateText();
}

engine::Routine GameEventTimerWidget::FollowEvent() {
    while (true) {
        co_await engine::Seconds(app::countdownInterval);
        // Reads currentEvent anew after the wait, so a season exchanged meanwhile is picked up.
        // Without a season the text has no countdown to refresh.
        if (currentEvent) UpdateText();
    }
}

void GameEventTimerWidget::UpdateText() {
    if (!currentEvent) return eventTimerText->SetKey("label_timer_event_comingSoon");
    const EEventStatus status = currentEvent->state.Status();
    if (status == EEventStatus::Finished) return eventTimerText->SetKey("label_timer_event_state_ended");
    // Past this point the status is Scheduled or Running, the two that have a countdown. Other
    // states leave the text empty.
    if (status != EEventStatus::Scheduled && status != EEventStatus::Running) {
        return eventTimerText->SetText(ui::EmptyText());
    }
    const ui::LocalizedText state(status == EEventStatus::Running ? "label_timer_event_state_running"
                                                                  : "label_timer_event_state_scheduled");
    const ui::LocalizedTimerWithUnits timeLeft(currentEvent->state.GetRemainingTime(status), 2);
    eventTimerText->SetText(ui::LocalizedTextChain(" ", state, timeLeft));
}

}
