/*
 * Shows the player's own tag on opening, and passes a typed tag on as a signal. The dialog neither
 * checks the input nor waits for a result.
 */
#include "cheats/debug/add_friend_dialog.h"

#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "social/friends/friend_signals.h"

namespace quintara::cheats {

void AddFriendDialog::Describe(engine::Description<AddFriendDialog>& d) {
    using D = AddFriendDialog;
    d.Base<ADialog>().Fields<&D::friendTagInput, &D::playerTagText>().Call<&D::UserActionAddFriend>(
        "UserActionAddFriend");
}

void AddFriendDialog::OnOpen() {
    const std::string& tag = player::LocalUser().friendObject->Tag();
    playerTagText->SetText(ui::FixedLocalizedText(tag.empty() ? "No public profile received" : "Your Tag: #" + tag));
}

// The second argument is a fixed text, since the dialog has no invitation token to offer.
void AddFriendDialog::UserActionAddFriend() {
    core::GlobalContext::GetSignal<social::AddFriendSignal>().Dispatch(friendTagInput->Text(), "undefined");
}

}
