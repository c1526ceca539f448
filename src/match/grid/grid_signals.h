#pragma once

#include <vector>

#include "engine/signal.h"
#include "match/grid/grid_entry.h"

namespace quintara::match {

// A request to put a card on a grid. A negative coordinate lets the grid choose: (2, -1) asks for any row of column 2.
struct GridEntrySpawnVO {
    ESpawnSources source;
    int spawnSourceId;  // the id of what caused it, for instance of a token, for the match log; -1: none
    QuintaraPlayer* owner;
    QuintaraPlayer* spawner;
    AGridEntryAttachment* attachment;
    bool entryOverrideAllowed = false;  // if true, a card that is already in the cell is destroyed
    int coordinateX = -1, coordinateY = -1;
};

struct BlockedGridClearVO {
    QuintaraPlayer* player;
    std::vector<GridEntry*> gridEntries;  // in the order of removal
};

// A card that has replaced another one.
struct ReplaceGridEntryVO {
    QuintaraPlayer* player;
    GridCoordinates coordinates;
    GridEntry* gridEntry;
};

// Requests. They are handled before `Dispatch` returns.
class SpawnGridEntrySignal : public engine::Signal<GridEntrySpawnVO> {};
class DestroyGridEntrySignal : public engine::Signal<GridEntry*, GridEntryDestroyEventVO> {};
class ClearGridSignal : public engine::Signal<QuintaraPlayer*, GridEntryDestroyEventVO> {};
class ClearAllGridsSignal : public engine::Signal<> {};
class RandomizeGridSignal : public engine::Signal<QuintaraPlayer*, std::vector<GridCoordinates>> {};  // shuffles cells
class ApplyGridForcesSignal : public engine::Signal<> {};
class UpdateGridsSignal : public engine::Signal<> {};  // grids have changed

// Notifications.
// The card has its cell already; its `Spawn` is called later.
class GridEntrySpawnedSignal : public engine::Signal<QuintaraPlayer*, GridEntry*> {};
class GridEntrySpawnDeniedSignal : public engine::Signal<GridEntrySpawnVO> {};
class GridEntryDestroyedSignal : public engine::Signal<GridEntry*> {};  // not sent when a whole grid is cleared
class GridEntryLevelChangedSignal : public engine::Signal<GridEntry*, int, int> {};  // old level, new level
class BlockedGridClearedSignal : public engine::Signal<BlockedGridClearVO> {};
class GridForceChangedSignal : public engine::Signal<> {};
class AddedGridEntryVisualSignal : public engine::Signal<GridEntry*> {};  // its view begins to appear

// Only between views; the rules never dispatch these.
class GridEntryReplacedSignal : public engine::Signal<ReplaceGridEntryVO> {};
class HighlightGridEntrySignal : public engine::Signal<GridEntry*> {};

}
