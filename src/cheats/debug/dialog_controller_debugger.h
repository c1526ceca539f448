#pragma once

#include "engine/component.h"

namespace quintara::cheats {

// Tries the stack of dialogs.
class DialogControllerDebugger : public engine::Component {
public:
    static void Describe(engine::Description<DialogControllerDebugger>& d);

    void TakeSnapshot();  // kept until the next one, also when the scene changes
    void Recover();
    void OpenDialogs();
    void DebugDialogToFront();
    void ResetDialogs();  // closes what is in front of the main dialog
};

}
