/*
 * Shows the user agreement with links to both legal pages and passes on the player's consent.
 * Accepting runs the context's callback and then asks the dialog to close, while the links leave
 * it open.
 */
#include "meta/settings/user_agreement_dialog.h"

#include "app/services/funnel_signals.h"
#include "meta/settings/legal_pages.h"
#include "meta/widgets/buttons.h"

namespace quintara::meta {

void UserAgreementDialog::Describe(engine::Description<UserAgreementDialog>& d) {
    using D = UserAgreementDialog;
    d.Base<ADialog>().Fields<&D::confirmButton, &D::showPrivacyPolicyButton, &D::showTermsOfServiceButton>();
}

void UserAgreementDialog::InitializeView() {
    confirmButton->SetLabel(ui::LocalizedText("button_confirm_userAgreement"));
    confirmButton->AddListener(engine::Bind<&UserAgreementDialog::OnAccepted>(this));
    showPrivacyPolicyButton->OnClick.Add(engine::Bind<&ShowPrivacyPolicy>());
    showTermsOfServiceButton->OnClick.Add(engine::Bind<&ShowTermsOfService>());
}

void UserAgreementDialog::OnOpen() { app::DispatchFunnelStepSoon<app::DisplayedUserAgreementSignal>(); }

void UserAgreementDialog::OnAccepted() {
    // The context is read-only here, so a temporary copy of the callback is called. It runs before
    // the close request, while the context is still at hand.
    if (const auto* const shown = GetContext<UserAgreementDialogContext>()) engine::Callback<>(shown->callback)();
    RequestClose();
}

}
