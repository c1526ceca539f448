/*
 * Passes the hooks of a dialog on to events, so that data can decide what happens when it opens,
 * closes, or changes its place or visibility.
 */
#pragma once

#include "engine/event.h"
#include "ui/dialogs/adialog.h"

namespace quintara::ui {

// A dialog whose behaviour is defined in data, through these events.
class ADialogWithEvents : public ADialog {
public:
    static void Describe(engine::Description<ADialogWithEvents>& d) {
        using D = ADialogWithEvents;
        // Data refers to the events by these lower-case names, so renaming one here breaks the
        // files that use it.
        d.Base<ADialog>()
            .Field<&D::OpenEvent>("openEvent")
            .Field<&D::CloseEvent>("closeEvent")
            .Field<&D::BecomeForegroundEvent>("becomeForegroundEvent")
            .Field<&D::BecomeBackgroundEvent>("becomeBackgroundEvent")
            .Field<&D::BecomeVisibleEvent>("becomeVisibleEvent")
            .Field<&D::BecomeInvisibleEvent>("becomeInvisibleEvent");
    }

    engine::Event<> OpenEvent, CloseEvent;
    engine::Event<> BecomeForegroundEvent, BecomeBackgroundEvent;
    engine::Event<> BecomeVisibleEvent, BecomeInvisibleEvent;

protected:
    // The overrides do not call the versions of ADialog. A subclass that overrides one of them
    // again has to call this version, or the event is not raised.
    void OnOpen() override { OpenEvent(); }
    void OnClose() override { CloseEvent(); }
    void OnBecomeForeground() override { BecomeForegroundEvent(); }
    void OnBecomeBackground() override { BecomeBackgroundEvent(); }
    void OnBecomeVisible() override { BecomeVisibleEvent(); }
    void OnBecomeInvisible() override { BecomeInvisibleEvent(); }
};

}
