#pragma once

#include <vector>

#include "engine/signal.h"
#include "match/grid/grid_entry.h"

namespace quintara::match {

// A request for a card on a grid. An axis below 0 is left to the grid: (2, -1) asks for column 2.
struct GridEntrySpawnVO {
    ESpawnSources source;
    int spawnSourceId;  // what caused it, as the id of a token, for the match log; -1 for nothing
    QuintaraPlayer* owner;
    QuintaraPlayer* spawner;
    AGridEntryAttachment* attachment;
    bool entryOverrideAllowed = false;  // may destroy the card that is in the cell
    int coordinateX = -1, coordinateY = -1;
};

struct BlockedGridClearVO {
    QuintaraPlayer* player;
    std::vector<GridEntry*> gridEntries;  // in the order in which they were removed
};

// A card that has taken the place of another one.
struct ReplaceGridEntryVO {
    QuintaraPlayer* player;
    GridCoordinates coordinates;
    GridEntry* gridEntry;
};

// Requests. They are done when Dispatch returns.
class SpawnGridEntrySignal : public engine::Signal<GridEntrySpawnVO> {};
class DestroyGridEntrySignal : public engine::Signal<GridEntry*, GridEntryDestroyEventVO> {};
class ClearGridSignal : public engine::Signal<QuintaraPlayer*, GridEntryDestroyEventVO> {};
class ClearAllGridsSignal : public engine::Signal<> {};
class RandomizeGridSignal : public engine::Signal<QuintaraPlayer*, std::vector<GridCoordinates>> {};  // shuffles cells
class ApplyGridForcesSignal : public engine::Signal<> {};
class UpdateGridsSignal : public engine::Signal<> {};  // grids have changed

// News.
class GridEntrySpawnedSignal : public engine::Signal<QuintaraPlayer*, GridEntry*> {};  // in its cell, not yet spawned
class GridEntrySpawnDeniedSignal : public engine::Signal<GridEntrySpawnVO> {};
class GridEntryDestroyedSignal : public engine::Signal<GridEntry*> {};  // one by one; a clear tells nothing
class GridEntryLevelChangedSignal : public engine::Signal<GridEntry*, int, int> {};  // the old level, the new one
class BlockedGridClearedSignal : public engine::Signal<BlockedGridClearVO> {};
class GridForceChangedSignal : public engine::Signal<> {};
class AddedGridEntryVisualSignal : public engine::Signal<GridEntry*> {};  // its view begins to appear

// For views among themselves. The rules dispatch neither.
class GridEntryReplacedSignal : public engine::Signal<ReplaceGridEntryVO> {};
class HighlightGridEntrySignal : public engine::Signal<GridEntry*> {};

}
