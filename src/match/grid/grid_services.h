#pragma once

#include <memory>
#include <span>

#include "core/common/common_values.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_model.h"

namespace quintara::app {
class RandomGenerator;
}

namespace quintara::match {

app::RandomGenerator& RandomOf(const GameGrid& grid);  // the match generator of the grid's owner

// Changes grids and answers questions about them. Random choices draw from the match generator of the grid's owner: one
// number unless noted otherwise, and none if there is nothing to choose from.
class GridService : public core::IService {
public:
    explicit GridService(std::shared_ptr<GridModel> model) : model(std::move(model)) {}

    // If the entry has already left its cell, returns false and only writes to the match log.
    bool DestroyGridEntry(GridEntry* entry, const GridEntryDestroyEventVO& event) const;
    std::vector<GridCoordinates> ClearGrid(int matchPlayerId, const GridEntryDestroyEventVO& event) const;
    bool SwapGridEntries(int matchPlayerId, EMoveSources source, GridCoordinates a, GridCoordinates b) const;

    GameGrid& GetLocalPlayerGrid() const;
    GridEntry* GetEntryById(const GameGrid& grid, int entryId) const;
    std::vector<GridEntry*> GetEntries(const QuintaraPlayer* player, std::span<const GridCoordinates> cells) const;

    // Whether cards can be chained under the current rules.
    // Counts spell cards that can be chained with a neighbour.
    bool HasMatchCount(const GameGrid& grid, int requiredCount) const;
    bool HasSpellMatch(const GameGrid& grid, GridEntry* entry) const;
    bool IsSpellMatch(GridEntry* a, GridEntry* b) const;  // b may be null
    static bool IsSpellMatchSimple(const AGridEntryAttachment& a, const AGridEntryAttachment& b);

    // A random cell beside or above it; Undefined when none of the three is free.
    GridCoordinates GetEmptyNeighborCoordinate(const GameGrid& grid, GridCoordinates cell) const;
    std::vector<int> GetFreeColumns(const GameGrid& grid) const;
    int GetRandomFillableColumn(const GameGrid& grid) const;           // if the grid is full, any column
    int GetEmptyColumnInRow(const GameGrid& grid, int row) const;      // random, or -1
    int GetEmptyRowInColumn(const GameGrid& grid, int column) const;   // where a falling card would rest, or -1
    GridCoordinates GetRandomCoordinates(const GameGrid& grid) const;  // draws two numbers: column, then row

    // If `token` is null, all tokens count. Tokens must have all tags of `tokenMeta`.
    int GetTokenCount(const GameGrid& grid, const TokenDefinition* token,
                      const std::vector<EEffectMetaInformation>& tokenMeta = {}) const;

private:
    const std::shared_ptr<GridModel> model;
};

// Chooses cells for new cards.
class GridSpawnService : public core::IService {
public:
    // A random free cell. A negative `x` or `y` means any column or row. If the grid has a spawn direction, the cell is
    // one where a card that slides in from the edge comes to rest; if there is none, `allowSpawnInBetween` permits any
    // free cell.
    GridCoordinates GetSpawnCoordinates(const GameGrid& grid, bool allowSpawnInBetween, int x, int y) const;
};

class GridEntryService : public core::IService {
public:
    int GenerateEntryId() { return ids.GenerateId<int>(); }  // begins with 2

    // Appends all entries with that mana type, whatever kind of card they are.
    void GetEntriesOfManaType(const QuintaraPlayer* player, const ManaDefinition* manaType,
                              std::vector<GridEntry*>& container) const;
    int GetSpellCount(const QuintaraPlayer* player, const std::vector<EEffectMetaInformation>& meta) const;

private:
    core::NumericIdGenerator ids{1};
};

}
