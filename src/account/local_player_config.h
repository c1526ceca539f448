#pragma once

#include <string>

#include "core/messaging/scene_context.h"

namespace quintara::account {

// Binds the player of this device: the user, the state of the game, the login, and the commands that change them.
class LocalPlayerConfigDefinition : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<LocalPlayerConfigDefinition>& d);
    void Bind(core::ContextBinder& binder) override;

private:
    // Keys of the preferences.
    std::string playerDataKey = "LOCAL_PLAYER_DATA";
    std::string playerIdKey = "BRENDIX_PLAYER_ID";
};

}
