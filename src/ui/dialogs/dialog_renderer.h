#pragma once

#include "engine/event.h"

namespace quintara::ui {

// Animates the opening and closing of a dialog, and reports when that is finished. This base class does both without an
// animation.
class DialogRenderer : public engine::Component {
public:
    static void Describe(engine::Description<DialogRenderer>& d);

    virtual void Open() { FinishOpen(); }
    virtual void Close() { FinishClose(); }  // the dialog is already invisible

    engine::Event<> OnOpened, OnClosed;

protected:
    void FinishOpen() { OnOpened(); }
    void FinishClose() { OnClosed(); }
};

}
