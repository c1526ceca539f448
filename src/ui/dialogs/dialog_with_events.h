#pragma once

#include "engine/event.h"
#include "ui/contracts/adialog.h"

namespace quintara::ui {

// A dialog whose behaviour is authored.
class ADialogWithEvents : public ADialog {
public:
    static void Describe(engine::Description<ADialogWithEvents>& d) {
        d.Base<ADialog>()
            .Field<&ADialogWithEvents::OpenEvent>("openEvent")
            .Field<&ADialogWithEvents::CloseEvent>("closeEvent")
            .Field<&ADialogWithEvents::BecomeForegroundEvent>("becomeForegroundEvent")
            .Field<&ADialogWithEvents::BecomeBackgroundEvent>("becomeBackgroundEvent")
            .Field<&ADialogWithEvents::BecomeVisibleEvent>("becomeVisibleEvent")
            .Field<&ADialogWithEvents::BecomeInvisibleEvent>("becomeInvisibleEvent");
    }

    engine::Event<> OpenEvent, CloseEvent;
    engine::Event<> BecomeForegroundEvent, BecomeBackgroundEvent;
    engine::Event<> BecomeVisibleEvent, BecomeInvisibleEvent;

protected:
    void OnOpen() override { OpenEvent(); }
    void OnClose() override { CloseEvent(); }
    void OnBecomeForeground() override { BecomeForegroundEvent(); }
    void OnBecomeBackground() override { BecomeBackgroundEvent(); }
    void OnBecomeVisible() override { BecomeVisibleEvent(); }
    void OnBecomeInvisible() override { BecomeInvisibleEvent(); }
};

}
