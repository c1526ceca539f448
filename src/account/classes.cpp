/*
 * Makes the account module's config definitions and its dialog known to the engine. The three
 * small configs have no fields, and each binds just one command or service when the core context
 * calls its Bind, while the larger LocalPlayerConfigDefinition is defined elsewhere and only
 * registered here.
 */
#include "account/classes.h"

#include "account/local_player_commands.h"
#include "account/local_player_config.h"
#include "account/progression_save_dialog.h"
#include "account/user_message_service.h"
#include "player/account_signals.h"

namespace quintara::account {

namespace {

// Parts of the core context.
struct DefaultPlayerNameConfig : engine::WithoutFields<DefaultPlayerNameConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<player::UpdateDefaultPlayerNameSignal>(std::make_shared<UpdateDefaultPlayerNameCommand>());
    }
};
struct GameServicesIdConfig : engine::WithoutFields<GameServicesIdConfig, core::AConfigDefinition> {
    // The signal runs the Play Games variant of the command; the Game Center variant is not bound
    // by this config.
    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<player::UpdateGameServicesIdSignal>(std::make_shared<UpdateGooglePlayGamesIdCommand>());
    }
};
struct UserMessageConfig : engine::WithoutFields<UserMessageConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<UserMessageService>()); }
};

}

void RegisterClasses() {
    engine::Classes::Register<LocalPlayerConfigDefinition, DefaultPlayerNameConfig, GameServicesIdConfig,
                              UserMessageConfig>();
    engine::Classes::Register<ProgressionSaveDialog>();
}

}
