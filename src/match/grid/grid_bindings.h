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

// What a game mode binds of the grid, in this order and after the players and the phase models.
void BindGrid(core::ContextBinder& binder, GridVector size);
void BindGridForces(core::ContextBinder& binder);
void BindWaves(core::ContextBinder& binder, const WaveProviderDefinition& provider, const WaveSpawnDefinition& config);

// Parts of these, for matches that somebody else sets up.
void BindGridRules(core::ContextBinder& binder, GridVector size);  // makes no grids
std::shared_ptr<WaveService> BindWavesOnRequest(core::ContextBinder& binder, int waveTurnInterval);

}
