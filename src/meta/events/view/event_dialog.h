/*
 * Declares a dialog for one game event and the context that opens it. The context carries the
 * event and whether to skip the transition; the dialog hands both to its GameEventWidgetController
 * and forwards event updates to it while open.
 */
#pragma once

#include "meta/events/game_event_signals.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {

class EventDialog;
class GameEventWidgetController;

struct EventDialogContext : ui::DialogContext<EventDialog> {
    explicit EventDialogContext(SharedEvent event, bool disableTransition = false)
        : event(std::move(event)),
          disableTransition(disableTransition) {}

    const SharedEvent event;  // a game event
    const bool disableTransition;
};

// Shows a game event outside of the world map.
class EventDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<EventDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void OnGameEventUpdated(const SharedEvent& event);

    engine::Ref<GameEventWidgetController> eventWidgetController;
};

}
