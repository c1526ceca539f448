/*
 * Asks a yes-or-no question and reports the answer when the dialog closes, so the button and other
 * ways of closing share one exit.
 */
#include "meta/shop/ads/ad_confirmation_dialog.h"

namespace quintara::meta {

void AdConfirmationDialog::Describe(engine::Description<AdConfirmationDialog>& d) {
    d.Base<ADialog>().Fields<&AdConfirmationDialog::confirmButton>();
}

void AdConfirmationDialog::InitializeView() {
    confirmButton->AddListener(engine::Bind<&AdConfirmationDialog::Confirm>(this));
}

void AdConfirmationDialog::OnContextChanged() {
    const auto* const question = GetContext<AdConfirmationDialogContext>();
    if (question) resultCallback = question->ResultCallback;
    // Clears an earlier "yes", which would otherwise count for the next question.
    isConfirmed = false;
}

void AdConfirmationDialog::Confirm() {
    isConfirmed = true;
    RequestClose();
}

// The field is emptied before the call, so a second close cannot report again.
void AdConfirmationDialog::OnClose() { std::exchange(resultCallback, nullptr)(isConfirmed); }

}
