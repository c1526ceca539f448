/*
 * Lets the player edit the name and sends the result as a signal. The field starts with the
 * current name, and applying a changed one dispatches SetPlayerNameSignal without closing the
 * dialog. When PlayerNameUpdatedSignal arrives, the field is filled again from the user's state.
 */
#include "meta/settings/set_player_name_dialog.h"

#include "engine/unicode.h"
#include "meta/profile/popup_placement.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "player/shared/player_name_helper.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;
using engine::Bind;

void SetPlayerNameDialog::Describe(engine::Description<SetPlayerNameDialog>& d) {
    using D = SetPlayerNameDialog;
    d.Base<ADialog>().Fields<&D::playerNameInput, &D::pivot>().Call<&D::UserActionApplyName>("UserActionApplyName");
}

void SetPlayerNameDialog::InitializeView() {
    playerNameInput->SetCharacterLimit(player::PlayerNameHelper::MaxPlayerNameLength);
    playerNameInput->OnEndEdit.Add(Bind(this, [this](const std::string&) {
        // Editing can end in other ways too, and those leave the dialog open. Only a cancelled
        // edit closes it, and nothing is sent then.
        if (playerNameInput->WasCanceled()) RequestClose();
    }));
}

void SetPlayerNameDialog::OnContextChanged() {
    if (const auto* const shown = GetContext<Context>()) PlacePanelAt(*pivot, shown->pivotPosition);
}

void SetPlayerNameDialog::OnOpen() {
    GetSignal<player::PlayerNameUpdatedSignal>().AddListener(Bind<&SetPlayerNameDialog::OnPlayerNameUpdated>(this));
    // The text must be in place before OnBecomeForeground selects it, so that typing replaces the
    // old name.
    UpdatePlayerName();
}

void SetPlayerNameDialog::OnClose() {
    GetSignal<player::PlayerNameUpdatedSignal>().RemoveListener(Bind<&SetPlayerNameDialog::OnPlayerNameUpdated>(this));
    playerNameInput->Deselect();
}

void SetPlayerNameDialog::UserActionApplyName() {
    // Sending the unchanged name would waste a renaming token.
    const std::string name = engine::TidyName(playerNameInput->Text());
    // Both names are tidied before they are compared, so a difference that TidyName removes counts
    // as no change.
    if (name == engine::TidyName(player::LocalUser().PlayerName())) return RequestClose();
    GetSignal<player::SetPlayerNameSignal>().Dispatch(name, true);
}

// Reads the user's state instead of the signal's arguments, so opening and a later change share
// one path.
void SetPlayerNameDialog::UpdatePlayerName() { playerNameInput->SetText(player::LocalUser().PlayerName()); }

}
