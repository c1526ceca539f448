#pragma once

#include "engine/ui/input/input_field.h"
#include "ui/dialogs/adialog.h"
#include "ui/widgets/base_button.h"

namespace quintara::cheats {

// For developers: asks the server to give the account something at its next login.
class UserModificationDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<UserModificationDialog>& d);

protected:
    void InitializeView() override;

private:
    void OnSend();

    engine::Ref<engine::InputField> actionTypeField, heroDefinitionField, intField, stringField;
    engine::Ref<ui::BaseButton> sendButton;
};

}
