#pragma once

#include <map>
#include <set>
#include <unordered_map>

#include "match/grid/game_grid.h"
#include "match/view/grid/entry_visualizer.h"
#include "match/view/hud/player_view.h"
#include "toolbox/layout/component_pool.h"

namespace quintara::match {

// Pools the views of cards. Unused views stay below this object, with their cards hidden.
class GridEntryVisualizerPool : public engine::Component {
public:
    static void Describe(engine::Description<GridEntryVisualizerPool>& d);

    void FillPools(int count);
    AGridEntryVisualizer& Get(const GridEntry& entry) { return *PoolFor(entry).Get(); }
    void Pool(AGridEntryVisualizer& view);

private:
    using Views = toolbox::ComponentPool<AGridEntryVisualizer>;
    Views& PoolFor(const GridEntry& entry);

    engine::Ref<AGridEntryVisualizer> spellTemplate, manaTemplate, tokenTemplate;
    std::map<EAttachmentTypes, Views> pools;
};

// Shows the grid of one player. Positions of cells are relative to `entryAnchor`.
class GridVisualizer : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<GridVisualizer>& d);
    void SetPlayer(QuintaraPlayer* player) override;

    // Relative to `entryAnchor`, like the positions of cards.
    engine::Vector3 GetLocalPosition(GridCoordinates cell) const;
    engine::Vector3 GetWorldPosition(GridCoordinates cell) const;
    GridCoordinates GetCoordinate(engine::Vector3 worldPosition) const;  // Undefined outside the grid

    AGridEntryVisualizer* GetEntryVisualizer(const GridEntry* entry) const;  // null when there is none
    void Pool(AGridEntryVisualizer& view);

    // Returns the game time at which a new card may start to appear. The cards of a wave appear one after the other.
    // Other cards wait for those that are already scheduled, but don't delay later ones.
    double OccupyNextSpawnTime(ESpawnSources source);

    // False if it was already there.
    bool AddSpawnedSpell(const SpellDefinition* spell) { return spawnedSpells.insert(spell).second; }

protected:
    void OnStarted() override;

private:
    void OnEntrySpawned(QuintaraPlayer* player, GridEntry* entry);

    float horizontalScale = 150, verticalScale = 175;  // of a cell
    float waveSpawnDelay = 0.175f;                     // in seconds
    engine::Ref<GridEntryVisualizerPool> gridEntryPool;
    engine::Ref<engine::Transform> entryAnchor;

    const GameGrid* grid = nullptr;
    double nextSpawnTime = -1;
    std::unordered_map<const GridEntry*, AGridEntryVisualizer*> entryVisualizers;
    std::set<const SpellDefinition*> spawnedSpells;
};

}
