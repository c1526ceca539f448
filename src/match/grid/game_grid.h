#pragma once

#include <vector>

#include "match/grid/grid_coordinates.h"

namespace quintara::match {

class GridEntry;
class QuintaraPlayer;

// The cells of one player, each with a card or null. The grid does not update its entries: whoever moves an entry calls
// its `UpdateCoordinate`.
class GameGrid {
public:
    GameGrid(QuintaraPlayer* owner, int width, int height);

    QuintaraPlayer* Owner() const { return owner; }
    int Width() const { return width; }
    int Height() const { return height; }
    int Size() const { return width * height; }

    bool IsValidCoordinate(GridCoordinates cell) const {
        return cell.x >= 0 && cell.x < width && cell.y >= 0 && cell.y < height;
    }
    GridEntry* GetEntry(GridCoordinates cell) const {  // null for an empty cell and outside the grid
        return IsValidCoordinate(cell) ? cells[IndexOf(cell)] : nullptr;
    }
    // In the order of placing; moves don't change it. Copy the list before you change the grid in a loop.
    const std::vector<GridEntry*>& GetEntries() const { return entryList; }
    int GetEntryCount() const { return static_cast<int>(entryList.size()); }
    bool IsFull() const { return GetEntryCount() == Size(); }
    bool IsEmpty() const { return entryList.empty(); }
    bool IsColumnFull(int column) const;
    bool IsRowFull(int row) const;

    // Puts an entry or null into a cell, and returns the previous entry. Does nothing for a cell outside the grid.
    GridEntry* ReplaceEntry(GridCoordinates cell, GridEntry* entry);
    // These throw outside the grid.
    void SwapEntries(GridCoordinates a, GridCoordinates b);
    GridEntry* RemoveEntry(GridCoordinates cell);
    std::vector<GridEntry*> Clear();  // returns the former entries

private:
    int IndexOf(GridCoordinates cell) const { return cell.x + cell.y * width; }
    GridEntry*& At(GridCoordinates cell);

    QuintaraPlayer* owner;
    int width, height;
    std::vector<GridEntry*> cells;  // row by row
    std::vector<GridEntry*> entryList;
};

}
