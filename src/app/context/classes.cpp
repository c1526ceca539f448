/*
 * Makes the scene context base and the game data definition known to the engine's class registry.
 */
#include "app/classes.h"

#include "app/context/definition.h"
#include "app/context/vellmora_game_context.h"

namespace quintara::app {

void RegisterContextClasses() { engine::Classes::Register<VellmoraGameContext, GameDataDefinition>(); }

}
