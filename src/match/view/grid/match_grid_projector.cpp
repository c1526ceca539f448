/*
 * Maps a player, who must not be null, to one of two views; anyone but the local player gets the
 * opponent's.
 */
#include "match/view/grid/match_grid_projector.h"

#include "match/players/quintara_player.h"

namespace quintara::match {

void MatchGridProjector::Describe(engine::Description<MatchGridProjector>& d) {
    using D = MatchGridProjector;
    d.Base<Component>().Fields<&D::playerGrid, &D::opponentGrid, &D::spawner, &D::destroyer>();
}

GridVisualizer& MatchGridProjector::GetGrid(const QuintaraPlayer* player) const {
    return player->IsLocalPlayer() ? *playerGrid : *opponentGrid;
}

}
