#include "pvp/classes.h"

#include "core/messaging/game_context.h"
#include "player/shared/match_categories.h"
#include "pvp/match/classes.h"
#include "pvp/match_loader.h"
#include "pvp/matchmaking/classes.h"
#include "pvp/modes/game_mode_definitions.h"

namespace quintara::pvp {

namespace {

class MatchLoadingConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<MatchLoadingConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<LoadMatchSignal>(std::make_shared<LoadMatchCommand>());
    }
};

}

void RegisterClasses() {
    RegisterConnectionClasses();
    RegisterMatchmakingClasses();
    RegisterGameModeDefinitions();
    engine::Classes::Register<player::MatchCategoryDefinition, player::MatchCategoryDatabase,
                              player::MatchmakingDefinition>();
    engine::Classes::Register<MatchLoadingConfig, MatchLoaderInstance, MatchIntroView, PvPMatchIntroView,
                              PvBMatchIntroView, MatchIntroPlayerView>();
}

}
