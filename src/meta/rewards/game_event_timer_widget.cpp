#include "meta/rewards/game_event_timer_widget.h"

#include "core/messaging/global_context.h"
#include "meta/events/event_service.h"

namespace quintara::meta {

void GameEventTimerWidget::Describe(engine::Description<GameEventTimerWidget>& d) {
    d.Base<AWidget>().Fields<&GameEventTimerWidget::eventTimerText>();
}

void GameEventTimerWidget::InitializeWidget() {
    core::GlobalContext::GetSignal<EventsUpdatedSignal>().AddListener(
        engine::Bind<&GameEventTimerWidget::ShowCurrentSeason>(this));
    ShowCurrentSeason();
}

void GameEventTimerWidget::ShowCurrentSeason() {
    std::shared_ptr<Event> season;
    for (const auto& event : core::GlobalContext::GetService<EventService>()->GetEvents()) {
        if (event->type != EEventTypes::SeasonEvent) continue;
        if (!season || event->state.Status() == EEventStatus::Running) season = event;
    }
    UpdateGameEvent(season);
}

void GameEventTimerWidget::UpdateGameEvent(std::shared_ptr<Event> season) {
    currentEvent = std::move(season);
    UpdateText();
}

engine::Routine GameEventTimerWidget::UpdateEverySecond() {
    while (true) {
        co_await engine::Seconds(1);
        if (currentEvent) UpdateText();
    }
}

void GameEventTimerWidget::UpdateText() {
    if (!currentEvent) return eventTimerText->SetKey("label_timer_event_comingSoon");
    const EEventStatus status = currentEvent->state.Status();
    if (status != EEventStatus::Scheduled && status != EEventStatus::Running) {
        return eventTimerText->SetKey("label_timer_event_state_ended");
    }
    const ui::LocalizedText state(status == EEventStatus::Running ? "label_timer_event_state_running"
                                                                  : "label_timer_event_state_scheduled");
    const ui::LocalizedTimerWithUnits timeLeft(currentEvent->state.GetRemainingTime(status), 2);
    eventTimerText->SetText(ui::LocalizedTextChain(" ", state, timeLeft));
}

}
