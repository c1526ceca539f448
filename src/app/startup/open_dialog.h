#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::app {

// For a look at one dialog without the game around it, but with the player's data:
//
//     ./run --open PopupDialog --context '{"headerText": "Hello", "buttons": [{"buttonLabelKey": "button_ok_popUp"}]}'
//
// The context's class is its "type", or else the one that is called like the dialog. Returns the scene to begin with.
std::string PrepareDialog(const std::string& dialogName, const std::string& context);

// Opens the dialog that was prepared.
class PreparedDialogOpener : public engine::Component {
public:
    static void Describe(engine::Description<PreparedDialogOpener>& d) { d.Base<Component>(); }

protected:
    void OnStarted() override;
};

}
