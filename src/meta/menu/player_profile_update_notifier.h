#pragma once

#include "core/common/anchored_bool.h"
#include "engine/callback_list.h"

namespace quintara::player {
struct User;
}

namespace quintara::meta {

// Passes changes of the user on to a screen, unless a caller holds them back until its animation has ended. A new one
// passes nothing on before the first EnableAutomaticUpdate.
class PlayerProfileUpdateNotifier : public virtual engine::Living {
public:
    void EnableAutomaticUpdate(const engine::Living& caller);  // lifts that caller's hold
    void DisableAutomaticUpdate(const engine::Living& caller);
    bool AutomaticUpdate() const { return automaticUpdate; }

    void ForceUpdate();  // with the local user, unless updates are off
    void Dispose();

    engine::CallbackList<const player::User&> UpdateEvent;

private:
    void OnUserUpdated(const player::User& user);

    core::AnchoredBool isHeld{false};
    bool automaticUpdate = false;
};

}
