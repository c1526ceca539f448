/*
 * Registers the account configs and the save dialog with the engine's class registry. The two
 * small configs below bind a command and a service once their Bind runs on a core context.
 */
#include "player/classes.h"

#include "player/account/account_signals.h"
#include "player/account/local_player_commands.h"
#include "player/account/local_player_config.h"
#include "player/account/progression_save_dialog.h"
#include "player/account/user_message_service.h"

namespace quintara::player {

namespace {

// Parts of the core context.
struct DefaultPlayerNameConfig : engine::WithoutFields<DefaultPlayerNameConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<UpdateDefaultPlayerNameSignal>(std::make_shared<UpdateDefaultPlayerNameCommand>());
    }
};
struct UserMessageConfig : engine::WithoutFields<UserMessageConfig, core::AConfigDefinition> {
    // A new service starts with an empty popup map, so it knows nothing of popups that an earlier
    // one tracked.
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<UserMessageService>()); }
};

}

void RegisterAccountClasses() {
    // The last two types sit in the unnamed namespace, so no other source file can name them to
    // register them.
    engine::Classes::Register<LocalPlayerConfigDefinition, DefaultPlayerNameConfig, UserMessageConfig>();
    engine::Classes::Register<ProgressionSaveDialog>();
}

}
