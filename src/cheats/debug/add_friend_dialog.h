#pragma once

#include "engine/ui/input/input_field.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::cheats {

// For developers: adds a player by tag alone, which the backend refuses without the token of an invitation.
//
//     ./run --developer --open AddFriendDialog
class AddFriendDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<AddFriendDialog>& d);

protected:
    void OnOpen() override;

private:
    void UserActionAddFriend();

    engine::Ref<engine::InputField> friendTagInput;
    engine::Ref<ui::LocalizedTextComponent> playerTagText;
};

}
