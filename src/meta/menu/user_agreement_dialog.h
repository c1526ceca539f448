/*
 * Defines the context passed for a user agreement dialog; the dialog class is only
 * forward-declared, and the callback defaults to null.
 */
#pragma once

#include "engine/callback.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::meta {

class UserAgreementDialog;

struct UserAgreementDialogContext : ui::DialogContext<UserAgreementDialog> {
    explicit UserAgreementDialogContext(engine::Callback<> callback = nullptr) : callback(std::move(callback)) {}

    engine::Callback<> callback;  // the player has accepted
};

}
