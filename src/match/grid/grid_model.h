#pragma once

#include "core/messaging/binding.h"
#include "engine/ref.h"
#include "match/grid/game_grid.h"
#include "match/players/player_map.h"

namespace quintara::match {

class MatchGridProjector;

// The grids of the running match.
class GridModel : public core::IModel {
public:
    explicit GridModel(GridVector gridSize) : gridSize(gridSize) {}

    GridVector GridSize() const { return gridSize; }
    int GridEntryCount() const { return gridSize.x * gridSize.y; }

    GameGrid* GetGrid(int matchPlayerId) const;  // null when the player has none
    GameGrid* GetGrid(const QuintaraPlayer* player) const { return GetGrid(player->MatchPlayerId()); }
    const std::vector<GameGrid*>& Grids() const { return grids; }  // in the order of the players

    // The direction in which new cards slide in; each component is -1, 0 or 1. With (0, 0) they may appear in any cell.
    GridVector GetSpawnDirection(int matchPlayerId) const;
    void SetSpawnDirection(int matchPlayerId, GridVector direction) { spawnDirections[matchPlayerId] = direction; }

    bool AddGrid(GameGrid* grid);  // false if its owner already has one

    engine::Ref<MatchGridProjector> gridProjector;  // the view of the grids; null in a match without a screen

private:
    const GridVector gridSize;
    std::vector<GameGrid*> grids;
    PlayerMap<GridVector> spawnDirections;
};

}
