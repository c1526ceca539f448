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

    // Where new cards slide to: each component -1, 0 or 1. (0, 0) lets them appear anywhere.
    GridVector GetSpawnDirection(int matchPlayerId) const;
    void SetSpawnDirection(int matchPlayerId, GridVector direction) { spawnDirections[matchPlayerId] = direction; }

    bool AddGrid(GameGrid* grid);  // false when its owner has one already

    engine::Ref<MatchGridProjector> gridProjector;  // shows them, if the match has a screen

private:
    const GridVector gridSize;
    std::vector<GameGrid*> grids;
    PlayerMap<GridVector> spawnDirections;
};

}
