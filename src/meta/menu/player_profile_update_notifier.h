#pragma once

#include "core/common/anchored_bool.h"
#include "engine/callback_list.h"

namespace quintara::player {
struct User;
}

namespace quintara::meta {

// Forwards changes of the user to a screen. Callers can pause this while they animate, and it is paused until the first
// EnableAutomaticUpdate.
class PlayerProfileUpdateNotifier : public virtual engine::Living {
public:
    void EnableAutomaticUpdate(const engine::Living& caller);  // removes this caller's pause
    void DisableAutomaticUpdate(const engine::Living& caller);
    bool AutomaticUpdate() const { return automaticUpdate; }

    void ForceUpdate();  // calls UpdateEvent now, unless updates are paused
    void Dispose();

    engine::CallbackList<const player::User&> UpdateEvent;

private:
    void OnUserUpdated(const player::User& user);

    core::AnchoredBool isHeld{false};
    bool automaticUpdate = false;
};

}
