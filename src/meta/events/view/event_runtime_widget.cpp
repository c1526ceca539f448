/*
 * Keeps a countdown and an animator in step with the status of an event. SetState shows a new
 * state at once, and a routine started on enabling refreshes it at a fixed interval. The routine
 * reads the current state again after each wait, so the event can be changed or cleared while it
 * runs.
 */
#include "meta/events/view/event_runtime_widget.h"

#include "app/services/timer_service.h"

namespace quintara::meta {

using engine::Bind;

void EventRuntimeWidget::Describe(engine::Description<EventRuntimeWidget>& d) {
    using D = EventRuntimeWidget;
    d.Base<AWidget>().Fields<&D::remainingTimeTxt, &D::animator, &D::infoButton, &D::infoPopup>();
}

void EventRuntimeWidget::InitializeWidget() {
    // The component shares this text object, so later updates change its duration and refresh the
    // component.
    remainingTimeTxt->SetText(remainingTimeText);
    infoButton->AddListener(Bind(this, [this] { infoPopup->Show(this); }));
}

void EventRuntimeWidget::SetState(const EventState* state) {
    activeState = state;
    // A null state leaves the last text and status on display.
    if (state) ShowState(false);
}

engine::Routine EventRuntimeWidget::FollowState() {
    if (activeState) ShowState(false);  // an inactive animator forgets its parameters
    while (true) {
        co_await engine::Seconds(app::countdownInterval);
        // The transition plays only if the status differs from the one shown last; otherwise just
        // the remaining time changes.
        if (activeState) ShowState(activeState->Status() != shownStatus);
    }
}

void EventRuntimeWidget::ShowState(bool transit) {
    shownStatus = activeState->Status();
    animator->SetInteger("State", static_cast<int>(shownStatus));
    if (transit) animator->SetTrigger("Transit");
    remainingTimeText->SetDuration(activeState->Timer().TimeLeft());
    remainingTimeTxt->UpdateText();
}

}
