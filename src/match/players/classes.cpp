#include "match/players/classes.h"

#include "match/players/arena_definition.h"
#include "match/players/mana_definition.h"
#include "match/players/match_mana.h"
#include "match/view/arena/arena_projector.h"
#include "match/view/effects/visual_effect.h"
#include "match/view/hud/player_view.h"

namespace quintara::match {

void RegisterPlayerClasses() {
    engine::Classes::Register<ManaDefinition, MatchLevelingDefinition>();
    engine::Classes::Register<LocalPlayerComponent, OpponentPlayerComponent>();
    engine::Classes::Register<ArenaDefinition, ArenaProjector, ArenaCharacterProjector, MatchArena, VisualEffect>();
    RegisterArenaClasses();
    RegisterCharacterClasses();
    RegisterEmoteClasses();
    RegisterInterfaceClasses();
}

}
