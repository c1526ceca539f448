/*
 * Passes user updates on to UpdateEvent while no caller holds a pause. Both the signal and a
 * forced update go through the same check of the flag.
 */
#include "meta/menu/player_profile_update_notifier.h"

#include "core/messaging/global_context.h"
#include "player/game_state.h"

namespace quintara::meta {

void PlayerProfileUpdateNotifier::EnableAutomaticUpdate(const engine::Living& caller) {
    isHeld.RemoveAnchor(caller);
    // With two callers pausing, the first one to enable again changes nothing, and updates resume
    // with the second.
    if (isHeld) return;
    automaticUpdate = true;
    core::GlobalContext::GetSignal<player::UserUpdatedSignal>().AddListener(
        engine::Bind<&PlayerProfileUpdateNotifier::OnUserUpdated>(this));
}

void PlayerProfileUpdateNotifier::DisableAutomaticUpdate(const engine::Living& caller) {
    isHeld.AddAnchor(caller);
    automaticUpdate = false;
}

void PlayerProfileUpdateNotifier::ForceUpdate() { OnUserUpdated(player::LocalUser()); }

void PlayerProfileUpdateNotifier::Dispose() {
    isHeld.Reset();
    automaticUpdate = false;
    UpdateEvent.Clear();
}

void PlayerProfileUpdateNotifier::OnUserUpdated(const player::User& user) {
    if (automaticUpdate) UpdateEvent(user);
}

}
