#pragma once

#include "engine/component.h"

namespace quintara::cheats {

// A developer tool that tests the stack of dialogs.
class DialogControllerDebugger : public engine::Component {
public:
    static void Describe(engine::Description<DialogControllerDebugger>& d);

    void TakeSnapshot();  // kept until the next snapshot, even when the scene changes
    void Recover();
    void OpenDialogs();
    void DebugDialogToFront();
    void ResetDialogs();  // closes all dialogs in front of the main dialog
};

}
