#pragma once

#include <memory>
#include <vector>

#include "match/grid/grid_model.h"

namespace quintara::match {

struct GridEntrySpawnVO;
class GridForceModel;

// What the signals of the grid trigger.
void SpawnGridEntry(const GridModel& model, const GridEntrySpawnVO& spawn);
void RandomizeGrid(const GridModel& model, const QuintaraPlayer* player, const std::vector<GridCoordinates>& cells);
void ApplyGridForces(const GridForceModel& forces);

// Shows the local player which cards can extend the chain that he is building.
void UpdateGridCandidates();

// Clears grids on which their players can do nothing any more: full, no card matches a neighbour, and no token goes
// away by itself. Each gets two turns first.
class BlockedGridClearing {
public:
    explicit BlockedGridClearing(std::shared_ptr<const GridModel> model) : model(std::move(model)) {}
    void Update();  // once a turn

private:
    const std::shared_ptr<const GridModel> model;
    PlayerMap<int> blockedTurns;  // in a row
};

}
