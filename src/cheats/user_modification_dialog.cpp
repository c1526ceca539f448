/*
 * Turns four text inputs into one backend request. The button's listener reads the inputs at the
 * moment of sending, and a toast confirms a request that succeeded.
 */
#include "cheats/user_modification_dialog.h"

#include <boost/algorithm/string/case_conv.hpp>

#include "backend/requests/settings_requests.h"
#include "backend/shared/user_records.h"
#include "cheats/cheat_kinds.h"

namespace quintara::cheats {

void UserModificationDialog::Describe(engine::Description<UserModificationDialog>& d) {
    using D = UserModificationDialog;
    d.Base<ADialog>()
        .Fields<&D::actionTypeField, &D::heroDefinitionField, &D::intField, &D::stringField, &D::sendButton>();
}

void UserModificationDialog::InitializeView() {
    // The kind belongs to the input field only; OnSend still passes the content on as text.
    heroDefinitionField->SetKind(engine::ETextKind::Integer);
    intField->SetKind(engine::ETextKind::Integer);
    sendButton->AddListener(engine::Bind<&UserModificationDialog::OnSend>(this));
}

void UserModificationDialog::OnSend() {
    // Only the action type changes case, so "gold" is sent as "GOLD".
    const CheatParameters parameters{boost::to_upper_copy(actionTypeField->Text()), heroDefinitionField->Text(),
                                     intField->Text(), stringField->Text()};
    // The callbacks don't capture the dialog, so it may be gone when the answer arrives.
    backend::CheatBackendRequest::SendRequest<backend::BackendUser>("addUserModification", parameters)
        .Done([](const backend::BackendUser&) { ShowCheatToast("User modification scheduled"); },
              [](const std::exception&) {});  // the request has already logged the error
}

}
