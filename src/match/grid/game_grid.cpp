/*
 * Stores the cards of a grid twice: by position in `cells`, and in order of placing in
 * `entryList`. Placing, removing and clearing change both together, so the list holds exactly the
 * cards that lie in cells, and counting them needs no search.
 */
#include "match/grid/game_grid.h"

#include <algorithm>

#include "engine/error.h"

namespace quintara::match {

GameGrid::GameGrid(QuintaraPlayer* owner, int width, int height)
    : owner(owner),
      width(width),
      height(height),
      cells(width * height) {
    entryList.reserve(cells.size());
}

std::string GridCoordinates::ToString() const { return "(" + std::to_string(x) + "/" + std::to_string(y) + ")"; }

GridEntry*& GameGrid::At(GridCoordinates cell) {
    if (!IsValidCoordinate(cell)) throw engine::OutOfRangeError("The grid has no cell " + cell.ToString());
    return cells[IndexOf(cell)];
}

bool GameGrid::IsColumnFull(int column) const {
    for (int y = 0; y < height; ++y) {
        if (!GetEntry({column, y})) return false;
    }
    return true;
}

bool GameGrid::IsRowFull(int row) const {
    for (int x = 0; x < width; ++x) {
        if (!GetEntry({x, row})) return false;
    }
    return true;
}

// The old entry is removed first so that it leaves the list as well, and the new one goes to the
// list's end. An entry must not lie in another cell already, or it would be listed twice.
GridEntry* GameGrid::ReplaceEntry(GridCoordinates cell, GridEntry* entry) {
    if (!IsValidCoordinate(cell)) return nullptr;
    GridEntry* const oldEntry = RemoveEntry(cell);
    if (entry) {
        cells[IndexOf(cell)] = entry;
        entryList.push_back(entry);
    }
    return oldEntry;
}

// The list needs no change, since the same entries stay on the grid. If one cell is empty, this is
// a move.
void GameGrid::SwapEntries(GridCoordinates a, GridCoordinates b) { std::swap(At(a), At(b)); }

GridEntry* GameGrid::RemoveEntry(GridCoordinates cell) {
    GridEntry* const entry = std::exchange(At(cell), nullptr);
    if (entry) entryList.erase(std::ranges::find(entryList, entry));
    return entry;
}

std::vector<GridEntry*> GameGrid::Clear() {
    std::ranges::fill(cells, nullptr);
    return std::exchange(entryList, {});
}

}
