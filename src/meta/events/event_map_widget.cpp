/*
 * Shows one game event on the map and keeps it current. Setup sets the title and icon for a new
 * event, and FollowEvent then repeats ShowState at the countdown interval, since timers and lives
 * change without a new Setup. ShowState derives the animator's flags from the event, its
 * limitation and the player's pass, and leaves the badge and countdown to ShowLimitation. Setup
 * needs a game event that isn't null, because it is dereferenced at once.
 */
#include "meta/events/event_map_widget.h"

#include "app/services/timer_service.h"
#include "core/messaging/global_context.h"
#include "meta/events/event_pass_service.h"
#include "meta/events/game_event.h"
#include "meta/events/game_event_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

void EventMapWidget::Describe(engine::Description<EventMapWidget>& d) {
    using D = EventMapWidget;
    d.Base<AWidget>()
        .Fields<&D::animator, &D::eventText, &D::cooldownTxt, &D::iconWidget, &D::clickArea, &D::limitationBadge>();
}

void EventMapWidget::InitializeWidget() {
    cooldownTxt->SetText(cooldown);
    // Reads the event at the time of the tap, so the listener stays valid when Setup changes the
    // event.
    clickArea->AddListener(engine::Bind(this, [this] { clickCallback(event); }));
}

void EventMapWidget::Setup(SharedEvent newEvent) {
    // Title and icon depend only on the event, so they are not rebuilt when the same one is set
    // again.
    if (event != newEvent) {
        const player::EventAppearanceDefinition& appearance = *GameEventOf(*newEvent)->definition.appearance;
        eventText->SetText(appearance.title.Create());
        iconWidget->SetVisual(appearance, appearance.mapIconFactory);
    }
    event = std::move(newEvent);
    ShowState();
}

engine::Routine EventMapWidget::FollowEvent() {
    while (true) {
        // The routine may run before the first Setup, when there is no event to show.
        if (event) ShowState();
        co_await engine::Seconds(app::countdownInterval);
    }
}

void EventMapWidget::ShowState() {
    const GameEvent& gameEvent = *GameEventOf(*event);
    const GameEventState& state = gameEvent.State();
    const bool isRunning = event->state.Status() == EEventStatus::Running;
    // The timer is only read if the event has a lifetime. With a limit of 3600 seconds, the event
    // is ending from exactly 3600 seconds left, but not at 3601.
    const bool isEnding = event->state.HasLifeTime() && event->state.Timer().SecondsLeft() <=
                                                            gameEvent.definition.appearance->maxShownLifeTimeInSeconds;
    const bool hasPass = GetService<EventPassService>()->HasPass();
    animator->SetBool("Running", isRunning);
    animator->SetBool("Joined", gameEvent.HasUserJoined());
    animator->SetBool("Finished", state.HasFinishedEvent());
    animator->SetBool("Collectable", state.GetCollectableRewardCount(hasPass) > 0);
    animator->SetBool("Playable", IsOpenForPlay(*event) && gameEvent.limitationHandler.IsFulfilled());
    animator->SetBool("Ending", isEnding);
    animator->SetBool("Ended", !isRunning);
    animator->SetBool("New", !GetService<GameEventService>()->WasEventSeen(*event));
    ShowLimitation(gameEvent, isRunning);
}

void EventMapWidget::ShowLimitation(const GameEvent& gameEvent, bool isRunning) {
    const LimitationHandler& handler = gameEvent.limitationHandler;
    // The check for a counted type matters: IsFulfilled is also false for DAILY, which would
    // otherwise show the badge.
    const bool hasRunOut = isRunning && handler.definition.IsCounted() && !handler.IsFulfilled();
    limitationBadge->SetActive(hasRunOut);
    cooldownTxt->Object().SetActive(handler.left.cooldown.HasCooldown());  // hidden for tries, which don't regenerate
    cooldown->SetDuration(handler.left.cooldown.TimeLeft());
    // The text object was handed over once in InitializeWidget, so after its duration changes the
    // component has to be told to refresh.
    cooldownTxt->UpdateText();
}

}
