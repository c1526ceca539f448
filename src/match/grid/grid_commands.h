#pragma once

#include <memory>
#include <vector>

#include "match/grid/grid_model.h"

namespace quintara::match {

struct GridEntrySpawnVO;
class GridForceModel;

// The handlers of the grid's signals.
void SpawnGridEntry(const GridModel& model, const GridEntrySpawnVO& spawn);
void RandomizeGrid(const GridModel& model, const QuintaraPlayer* player, const std::vector<GridCoordinates>& cells);
void ApplyGridForces(const GridForceModel& forces);

// Shows the local player which cards can extend the chain that he is building.
void UpdateGridCandidates();

// Clears grids that have been blocked for two turns: they are full, no card can be chained with a neighbour, and no
// token will disappear by itself.
class BlockedGridClearing {
public:
    explicit BlockedGridClearing(std::shared_ptr<const GridModel> model) : model(std::move(model)) {}
    void Update();  // once a turn

private:
    const std::shared_ptr<const GridModel> model;
    PlayerMap<int> blockedTurns;  // consecutive turns for which the grid has been blocked
};

}
