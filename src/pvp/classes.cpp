/*
 * Makes the classes of the pvp module known to the engine. `RegisterClasses` first calls the
 * registration of the match, matchmaking and game mode parts, then adds the connection and match
 * loading classes itself.
 */
#include "pvp/classes.h"

#include "core/messaging/game_context.h"
#include "pvp/connection/connection_state.h"
#include "pvp/connection/menu_network_observer.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/match/classes.h"
#include "pvp/match_loader.h"
#include "pvp/matchmaking/classes.h"
#include "pvp/modes/game_mode_definitions.h"

namespace quintara::pvp {

namespace {

// Connects the request to load a match with the command that does it. The class is local to this
// file, so the registration below is what makes it reachable.
class MatchLoadingConfig : public core::IConfigEntry {
public:
    // Empty because the config has no fields, but the engine still expects the function.
    static void Describe(engine::Description<MatchLoadingConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<LoadMatchSignal>(std::make_shared<LoadMatchCommand>());
    }
};

}

// A config entry or view that is added to these parts has to be listed here too.
void RegisterClasses() {
    RegisterMatchClasses();
    RegisterMatchmakingClasses();
    RegisterGameModeDefinitions();
    engine::Classes::Register<PhotonPluginConfig, PhotonSerializerConfig, PhotonCallbacksConfig, MenuNetworkObserver>();
    engine::Classes::Register<MatchLoadingConfig, MatchLoaderInstance, MatchIntroView, PvPMatchIntroView,
                              PvBMatchIntroView, MatchIntroPlayerView>();
}

}
