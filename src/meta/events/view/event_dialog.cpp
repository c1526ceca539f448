/*
 * Connects a dialog to a GameEventWidgetController, which does the showing. A new context clears
 * the controller before passing it the event. Opening shows the controller and starts listening
 * for event updates, and closing undoes both in reverse order. Updates are passed on without a
 * filter here.
 */
#include "meta/events/view/event_dialog.h"

#include "core/messaging/global_context.h"
#include "meta/events/view/game_event_widget_controller.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;
using engine::Bind;

void EventDialog::Describe(engine::Description<EventDialog>& d) {
    d.Base<ADialog>().Fields<&EventDialog::eventWidgetController>();
}

void EventDialog::InitializeView() {
    currencyBar = ui::CurrencyBarContext{.isVisible = false};
    eventWidgetController->Initialize();
    eventWidgetController->SetCloseCallback(Bind<&EventDialog::RequestClose>(this));
}

void EventDialog::OnContextChanged() {
    // Clearing comes before the context check, so without an EventDialogContext the controller
    // stays empty instead of keeping the earlier event.
    eventWidgetController->Clear();
    const auto* const shown = GetContext<EventDialogContext>();
    if (shown) eventWidgetController->SetEvent(shown->event, shown->disableTransition);
}

void EventDialog::OnOpen() {
    eventWidgetController->Show(true);
    GetSignal<GameEventUpdatedSignal>().AddListener(Bind<&EventDialog::OnGameEventUpdated>(this));
}

void EventDialog::OnClose() {
    GetSignal<GameEventUpdatedSignal>().RemoveListener(Bind<&EventDialog::OnGameEventUpdated>(this));
    eventWidgetController->Hide(true);
}

void EventDialog::OnGameEventUpdated(const SharedEvent& event) { eventWidgetController->UpdateGameEvent(event); }

}
