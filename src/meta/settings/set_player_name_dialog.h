#pragma once

#include <string>

#include "engine/ui/input/input_field.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {

// Lets the player enter a new name. SetPlayerNameCommand checks it and reports failures. GameSettingsTabPanel closes
// this dialog when the name has changed.
class SetPlayerNameDialog : public ui::ADialog {
public:
    struct Context : ui::DialogContext<SetPlayerNameDialog> {
        explicit Context(engine::Vector2 pivotPosition = {}) : pivotPosition(pivotPosition) {}

        engine::Vector2 pivotPosition;  // the world position of the panel
    };

    static void Describe(engine::Description<SetPlayerNameDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnBecomeForeground() override { playerNameInput->SelectAll(); }  // in OnOpen it is not interactable yet
    void OnBecomeBackground() override { playerNameInput->Deselect(); }
    void OnClose() override;

private:
    void UserActionApplyName();
    void OnPlayerNameUpdated(bool, const std::string&, const std::string&) { UpdatePlayerName(); }
    void UpdatePlayerName();

    engine::Ref<engine::InputField> playerNameInput;
    engine::Ref<engine::Transform> pivot;
};

}
