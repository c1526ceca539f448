/*
 * Registers the grid's authored definitions, two wave providers, the wave spawn and the entry
 * selector, with the engine's classes.
 */
#include "match/grid/classes.h"

#include "match/grid/entry_selectors.h"
#include "match/grid/wave_providers.h"

namespace quintara::match {

void RegisterGridClasses() {
    engine::Classes::Register<PlayerWaveProviderDefinition, TutorialWaveProviderDefinition, WaveSpawnDefinition,
                              GridEntrySelectorDefinition>();
}

}
