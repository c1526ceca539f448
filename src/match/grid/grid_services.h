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

// Changes grids and answers what the match asks of them. What says "random" draws from the match generator of the
// grid's owner, once where nothing else is said, and not at all when there is nothing to choose from.
class GridService : public core::IService {
public:
    explicit GridService(std::shared_ptr<GridModel> model) : model(std::move(model)) {}

    // False, and nothing but a line in the match log, when the entry has left its cell already.
    bool DestroyGridEntry(GridEntry* entry, const GridEntryDestroyEventVO& event) const;
    std::vector<GridCoordinates> ClearGrid(int matchPlayerId, const GridEntryDestroyEventVO& event) const;
    bool SwapGridEntries(int matchPlayerId, EMoveSources source, GridCoordinates a, GridCoordinates b) const;

    GameGrid& GetLocalPlayerGrid() const;
    GridEntry* GetEntryById(const GameGrid& grid, int entryId) const;
    std::vector<GridEntry*> GetEntries(const QuintaraPlayer* player, std::span<const GridCoordinates> cells) const;

    // Whether cards can be chained, by the current rules.
    bool HasMatchCount(const GameGrid& grid, int requiredCount) const;  // spell cards that match a neighbour
    bool HasSpellMatch(const GameGrid& grid, GridEntry* entry) const;
    bool IsSpellMatch(GridEntry* a, GridEntry* b) const;  // b may be null
    static bool IsSpellMatchSimple(const AGridEntryAttachment& a, const AGridEntryAttachment& b);

    // A random cell beside or above it; Undefined when none of the three is free.
    GridCoordinates GetEmptyNeighborCoordinate(const GameGrid& grid, GridCoordinates cell) const;
    std::vector<int> GetFreeColumns(const GameGrid& grid) const;
    int GetRandomFillableColumn(const GameGrid& grid) const;           // any column of a full grid
    int GetEmptyColumnInRow(const GameGrid& grid, int row) const;      // random, or -1
    int GetEmptyRowInColumn(const GameGrid& grid, int column) const;   // where a falling card would rest, or -1
    GridCoordinates GetRandomCoordinates(const GameGrid& grid) const;  // two draws: column, row

    // Without a token any token counts. A token must have all the tags.
    int GetTokenCount(const GameGrid& grid, const TokenDefinition* token,
                      const std::vector<EEffectMetaInformation>& tokenMeta = {}) const;

private:
    const std::shared_ptr<GridModel> model;
};

// Chooses cells for new cards.
class GridSpawnService : public core::IService {
public:
    // A random free cell. An axis below 0 is open. With a spawn direction it is where a card comes to rest that slides
    // in from the edge; another one only if there is none and allowSpawnInBetween is set.
    GridCoordinates GetSpawnCoordinates(const GameGrid& grid, bool allowSpawnInBetween, int x, int y) const;
};

class GridEntryService : public core::IService {
public:
    int GenerateEntryId() { return ids.GenerateId<int>(); }  // the first one is 2

    // Appends the entries of any kind with that mana type.
    void GetEntriesOfManaType(const QuintaraPlayer* player, const ManaDefinition* manaType,
                              std::vector<GridEntry*>& container) const;
    int GetSpellCount(const QuintaraPlayer* player, const std::vector<EEffectMetaInformation>& meta) const;

private:
    core::NumericIdGenerator ids{1};
};

}
