#pragma once

#include "engine/ui/input/input_field.h"
#include "ui/dialogs/adialog.h"
#include "ui/widgets/base_button.h"

namespace quintara::cheats {

// A developer tool that requests a reward, which the server pays at the account's next login.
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
