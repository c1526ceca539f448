/*
 * Lets startup continue once the player has agreed, and remembers the agreement in local storage.
 * A stored key or a switched-off dialog leads to the callback inside the call. Otherwise the
 * accepting function goes to the dialog's context.
 */
#include "startup/user_agreement.h"

#include "app/services/funnel_signals.h"
#include "core/logging/log_manager.h"
#include "meta/settings/user_agreement_dialog.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::startup::UserAgreementController {

using core::GlobalContext::GetService;

static bool IsStored(const char* key) { return GetService<toolbox::ILocalStorageReader>()->HasValue(key); }
static void LogStep(const char* step) { core::Logger<"UserAgreementController">().LogDebug(step); }

// Only the presence of the key counts, not the value stored under it.
bool IsAccepted() { return IsStored(playerPrefKey); }

void RequestAgreement(engine::Callback<> onAccepted) {
    if (IsAccepted()) {
        LogStep("User agreement already accepted.");
        return onAccepted();
    }
    const auto accept = [onAccepted] {
        LogStep("Agreement accepted");
        // Stored before the callback runs, so IsAccepted can already see it there.
        GetService<toolbox::ILocalStorageWriter>()->SetBool(playerPrefKey, true);
        app::DispatchFunnelStepSoon<app::AcceptedUserAgreementSignal>();
        onAccepted();
    };
    if (!IS_ACTIVATED) return accept();
    // Both outcomes open the same dialog; the older keys only change the log text.
    LogStep(IsStored("userAgreement") || IsStored("BRENDIX_PLAYER_ID") ? "Agreement of update required." : "New user.");
    ui::OpenDialog(std::make_shared<meta::UserAgreementDialogContext>(accept));
}

}
