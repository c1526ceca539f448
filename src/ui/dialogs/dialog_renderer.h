#pragma once

#include "engine/event.h"

namespace quintara::ui {

// Presents how a dialog opens and closes, and tells when that is done. The plain one is done at once.
class DialogRenderer : public engine::Component {
public:
    static void Describe(engine::Description<DialogRenderer>& d);

    virtual void Open() { FinishOpen(); }
    virtual void Close() { FinishClose(); }  // the dialog cannot be seen any more

    engine::Event<> OnOpened, OnClosed;

protected:
    void FinishOpen() { OnOpened(); }
    void FinishClose() { OnClosed(); }
};

}
