#pragma once

#include "engine/callback.h"
#include "engine/ui/input/button.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {

class LabelButton;
class UserAgreementDialog;

struct UserAgreementDialogContext : ui::DialogContext<UserAgreementDialog> {
    explicit UserAgreementDialogContext(engine::Callback<> callback = nullptr) : callback(std::move(callback)) {}

    engine::Callback<> callback;  // called when the player has accepted
};

// Shown before the first login. The player can only leave it by accepting.
class UserAgreementDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<UserAgreementDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnBackButtonPressed() override {}

private:
    void OnAccepted();

    engine::Ref<LabelButton> confirmButton;
    engine::Ref<engine::Button> showPrivacyPolicyButton, showTermsOfServiceButton;
};

}
