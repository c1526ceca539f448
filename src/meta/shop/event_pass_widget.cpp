/*
 * Mirrors the local user's event pass cooldown in a timer text and an animator. InitializeWidget
 * subscribes to the cooldown and then shows the current state at once, since the events only
 * report later changes. Starting and finishing play the transition, while initializing and
 * enabling skip it.
 */
#include "meta/shop/event_pass_widget.h"

#include "player/game_state.h"

namespace quintara::meta {

using engine::Bind;

void EventPassWidget::Describe(engine::Description<EventPassWidget>& d) {
    d.Base<AWidget>().Fields<&EventPassWidget::timerTxt, &EventPassWidget::animator>();
}

void EventPassWidget::InitializeWidget() {
    player::Cooldown& lifetime = player::LocalUser().eventPassLifetime;
    lifetime.OnStarted.AddListener(Bind<&EventPassWidget::OnPassStarted>(this));
    lifetime.OnUpdated.AddListener(Bind<&EventPassWidget::OnTimeUpdated>(this));
    lifetime.OnFinished.AddListener(Bind<&EventPassWidget::OnPassFinished>(this));
    OnTimeUpdated(lifetime.TimeLeft());
    Animate(lifetime.SecondsLeft() > 0, true);
}

// The cooldown belongs to the user and not to the widget, so the bindings must be removed here,
// with the same methods as above.
void EventPassWidget::DestroyWidget() {
    player::Cooldown& lifetime = player::LocalUser().eventPassLifetime;
    lifetime.OnStarted.RemoveListener(Bind<&EventPassWidget::OnPassStarted>(this));
    lifetime.OnUpdated.RemoveListener(Bind<&EventPassWidget::OnTimeUpdated>(this));
    lifetime.OnFinished.RemoveListener(Bind<&EventPassWidget::OnPassFinished>(this));
}

// An inactive animator forgets its parameters.
void EventPassWidget::OnEnabled() {
    // Before initialization there is nothing to restore, as InitializeWidget sets the animator
    // itself.
    if (State() == EViewState::Initialized) Animate(player::LocalUser().eventPassLifetime.SecondsLeft() > 0, true);
}

void EventPassWidget::OnTimeUpdated(engine::TimeSpan remaining) {
    // One text object is reused for all updates and handed to the component again after each
    // change.
    timerText->SetDuration(remaining);
    timerTxt->SetText(timerText);
}

void EventPassWidget::Animate(bool owned, bool instant) {
    animator->SetBool("Owned", owned);
    if (instant) animator->SetTrigger("Instant");
}

}
