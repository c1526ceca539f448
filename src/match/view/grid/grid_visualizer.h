#pragma once

#include <map>
#include <set>
#include <unordered_map>

#include "match/grid/game_grid.h"
#include "match/view/grid/entry_visualizer.h"
#include "match/view/hud/player_view.h"
#include "toolbox/layout/component_pool.h"

namespace quintara::match {

// Keeps the views of cards for reuse. Idle ones stay below it, and their cards are hidden.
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

// The grid of one player on the screen. Cells are counted from its entry anchor.
class GridVisualizer : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<GridVisualizer>& d);
    void SetPlayer(QuintaraPlayer* player) override;

    engine::Vector3 GetLocalPosition(GridCoordinates cell) const;  // below the anchor, as its cards are
    engine::Vector3 GetWorldPosition(GridCoordinates cell) const;
    GridCoordinates GetCoordinate(engine::Vector3 worldPosition) const;  // Undefined beside the grid

    AGridEntryVisualizer* GetEntryVisualizer(const GridEntry* entry) const;  // null when there is none
    void Pool(AGridEntryVisualizer& view);

    // When a new card may start to appear, in game time. The cards of a wave come one after the other; others wait for
    // those that are expected already, and hold up nobody.
    double OccupyNextSpawnTime(ESpawnSources source);

    bool AddSpawnedSpell(const SpellDefinition* spell) { return spawnedSpells.insert(spell).second; }  // false: again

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
