#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::startup {

// Opens a single dialog without the rest of the game, but with the player's data:
//
//     ./run --open PopupDialog --context '{"headerText": "Hello", "buttons": [{"buttonLabelKey": "button_ok_popUp"}]}'
//
// The class of the context is its "type", or else the context class with the dialog's name. Some contexts cannot be
// written as data. Without one, a dialog shows what it can, or closes, which the log tells. Returns the scene to load
// first.
std::string PrepareDialog(const std::string& dialogName, const std::string& context);

// Opens the dialog that was prepared.
class PreparedDialogOpener : public engine::Component {
public:
    static void Describe(engine::Description<PreparedDialogOpener>& d) { d.Base<Component>(); }

protected:
    void OnStarted() override;
};

}
