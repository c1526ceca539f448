/*
 * Gives other code one place to get the two grid views and the providers of spawn and destruction
 * visuals.
 */
#pragma once

#include "match/view/grid/entry_flights.h"
#include "match/view/grid/grid_visualizer.h"

namespace quintara::match {

// Access to everything that shows the grids of a match.
class MatchGridProjector : public engine::Component {
public:
    static void Describe(engine::Description<MatchGridProjector>& d);

    GridVisualizer& GetGrid(const QuintaraPlayer* player) const;
    EntrySpawnVisualsProvider& Spawner() const { return *spawner; }
    EntryDestructionVisualsProvider& Destroyer() const { return *destroyer; }

private:
    // The getters dereference these without a check, so they must be set before use.
    engine::Ref<GridVisualizer> playerGrid, opponentGrid;
    engine::Ref<EntrySpawnVisualsProvider> spawner;
    engine::Ref<EntryDestructionVisualsProvider> destroyer;
};

}
