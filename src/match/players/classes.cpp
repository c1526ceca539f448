#include "match/players/classes.h"

#include "match/players/contracts/arena_definition.h"
#include "match/players/contracts/mana_definition.h"
#include "match/players/contracts/match_mana.h"
#include "match/players/view/arena_projector.h"
#include "match/players/view/player_view.h"
#include "match/players/view/visual_effect.h"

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
