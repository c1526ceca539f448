#pragma once

#include <memory>

#include "match/grid/grid_coordinates.h"

namespace quintara::core {
class ContextBinder;
}

namespace quintara::match {

class WaveProviderDefinition;
class WaveService;
struct WaveSpawnDefinition;

// The parts of the grid that a game mode binds: in this order, after the players and the phase models.
void BindGrid(core::ContextBinder& binder, GridVector size);
void BindGridForces(core::ContextBinder& binder);
void BindWaves(core::ContextBinder& binder, const WaveProviderDefinition& provider, const WaveSpawnDefinition& config);

// Parts of these bindings, for contexts without a game mode.
void BindGridRules(core::ContextBinder& binder, GridVector size);  // creates no grids
std::shared_ptr<WaveService> BindWavesOnRequest(core::ContextBinder& binder, int waveTurnInterval);

}
