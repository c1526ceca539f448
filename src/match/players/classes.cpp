/*
 * Registers the mana, levelling and arena definitions with the engine in a single call.
 */
#include "match/players/classes.h"

#include "match/players/arena_definition.h"
#include "match/players/mana_definition.h"
#include "match/players/match_mana.h"

namespace quintara::match {

void RegisterPlayerClasses() { engine::Classes::Register<ManaDefinition, MatchLevelingDefinition, ArenaDefinition>(); }

}
