/*
 * Keeps a pooled view for each card on one player's grid and converts between cells and positions.
 * A spawn signal takes a view from the pool of the card's type and records it under its entry;
 * `Pool` undoes both when the view is no longer needed. `SetPlayer` chooses the grid, and without
 * one no position maps to a cell. Cards also get their start times here, so that a wave appears
 * one by one.
 */
#include "match/view/grid/grid_visualizer.h"

#include <cmath>

#include "match/grid/grid_model.h"
#include "match/grid/grid_signals.h"
#include "match/view/hear.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using engine::Vector3;

void GridEntryVisualizerPool::Describe(engine::Description<GridEntryVisualizerPool>& d) {
    using D = GridEntryVisualizerPool;
    d.Base<Component>().Fields<&D::spellTemplate, &D::manaTemplate, &D::tokenTemplate>();
}

void GridEntryVisualizerPool::FillPools(int count) {
    constexpr int capacity = 25;
    for (const auto& [type, original] :
         {std::pair(EAttachmentTypes::Spell, spellTemplate), std::pair(EAttachmentTypes::Mana, manaTemplate),
          std::pair(EAttachmentTypes::Token, tokenTemplate)}) {
        // A second call finds the existing pool and only fills it, so views in use keep their
        // pool.
        Views& pool = pools.try_emplace(type, original, capacity).first->second;
        pool.disableInPool = false;  // disabling would reset the animators
        pool.reparent = false;
        pool.parent = &Object();
        pool.FillPool(count);
    }
}

GridEntryVisualizerPool::Views& GridEntryVisualizerPool::PoolFor(const GridEntry& entry) {
    return pools.at(entry.Attachment()->Type());
}

// The entry selects the pool, so the view must still have it, with an attachment of the same type
// as when the view was taken.
void GridEntryVisualizerPool::Pool(AGridEntryVisualizer& view) {
    view.Animator().Reset();
    PoolFor(*view.Entry()).Pool(&view);
}

void GridVisualizer::Describe(engine::Description<GridVisualizer>& d) {
    using D = GridVisualizer;
    d.Base<Component>()
        .Fields<&D::horizontalScale, &D::verticalScale, &D::waveSpawnDelay, &D::gridEntryPool, &D::entryAnchor>();
}

void GridVisualizer::OnStarted() {
    Hear<GridEntrySpawnedSignal>(this, &GridVisualizer::OnEntrySpawned);
    gridEntryPool->FillPools(GetModel<GridModel>()->GridEntryCount());
}

void GridVisualizer::SetPlayer(QuintaraPlayer* player) {
    grid = player ? GetModel<GridModel>()->GetGrid(player) : nullptr;
}

Vector3 GridVisualizer::GetLocalPosition(GridCoordinates cell) const {
    return {horizontalScale * static_cast<float>(cell.x), verticalScale * static_cast<float>(cell.y)};
}

Vector3 GridVisualizer::GetWorldPosition(GridCoordinates cell) const {
    return entryAnchor->LocalToWorld().Point(GetLocalPosition(cell));
}

// Rounds to the nearest cell, so a cell reaches half its size to each side of its position. With a
// width of 150, x = 200 gives 1.33 and so column 1, while x = 230 gives 1.53 and so column 2.
GridCoordinates GridVisualizer::GetCoordinate(Vector3 worldPosition) const {
    const Vector3 local = entryAnchor->WorldToLocal().Point(worldPosition);
    const GridCoordinates cell{static_cast<int>(std::lrint(local.x / horizontalScale)),
                               static_cast<int>(std::lrint(local.y / verticalScale))};
    return grid && grid->IsValidCoordinate(cell) ? cell : GridCoordinates::Undefined;
}

AGridEntryVisualizer* GridVisualizer::GetEntryVisualizer(const GridEntry* entry) const {
    const auto found = entryVisualizers.find(entry);
    return found == entryVisualizers.end() ? nullptr : found->second;
}

void GridVisualizer::Pool(AGridEntryVisualizer& view) {
    // The map must forget the view before it goes back, or a lookup could return one that already
    // shows another card.
    entryVisualizers.erase(view.Entry());
    gridEntryPool->Pool(view);
}

// Example: at time 10 with a delay of 0.175, three wave cards get 10, 10.175 and 10.35. Another
// card then gets 10.525 and leaves that time free for the next. A schedule that lies in the past
// counts as now.
double GridVisualizer::OccupyNextSpawnTime(ESpawnSources source) {
    const double time = std::max(nextSpawnTime, engine::The<engine::Clock>().GameTime());
    nextSpawnTime = source == ESpawnSources::Wave ? time + waveSpawnDelay : time;
    return time;
}

// The entry's `Spawn` comes after this signal, so that the new view hears its event.
void GridVisualizer::OnEntrySpawned(QuintaraPlayer*, GridEntry* entry) {
    // The signal reports the cards of all grids, so each view picks out its own.
    if (entry->Grid() != grid) return;
    AGridEntryVisualizer& view = gridEntryPool->Get(*entry);
    view.SetGrid(this);
    view.SetData(entry);
    entryVisualizers[entry] = &view;
}

}
