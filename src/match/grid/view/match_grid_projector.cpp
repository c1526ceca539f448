/*
 * Chooses the grid view for a player: the local player's is playerGrid, anyone else's is
 * opponentGrid.
 */
#include "match/grid/view/match_grid_projector.h"

#include "match/players/contracts/quintara_player.h"

namespace quintara::match {

void MatchGridProjector::Describe(engine::Description<MatchGridProjector>& d) {
    d.Base<Component>()
        .Field<&MatchGridProjector::playerGrid>("playerGrid")
        .Field<&MatchGridProjector::opponentGrid>("opponentGrid")
        .Field<&MatchGridProjector::spawner>("spawner")
        .Field<&MatchGridProjector::destroyer>("destroyer");
}

// The player and the chosen grid must be set, because both are dereferenced here.
GridVisualizer& MatchGridProjector::GetGrid(const QuintaraPlayer* player) const {
    return player->IsLocalPlayer() ? *playerGrid : *opponentGrid;
}

}
