#include "match/grid/grid_services.h"

#include <algorithm>
#include <array>

#include "core/messaging/global_context.h"
#include "core/pools/list_pool.h"
#include "match/engine/match_input.h"
#include "match/engine/match_state_model.h"
#include "match/grid/grid_signals.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_model.h"
#include "match/records/match_logger.h"
#include "match/spells/token_definition.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

app::RandomGenerator& RandomOf(const GameGrid& grid) {
    return GetModel<MatchRandomizeModel>()->GetRandomizer(grid.Owner());
}

GameGrid* GridModel::GetGrid(int matchPlayerId) const {
    for (GameGrid* grid : grids) {
        if (grid->Owner()->MatchPlayerId() == matchPlayerId) return grid;
    }
    return nullptr;
}

GridVector GridModel::GetSpawnDirection(int matchPlayerId) const {
    const GridVector* const direction = spawnDirections.Find(matchPlayerId);
    return direction ? *direction : GridVector();
}

bool GridModel::AddGrid(GameGrid* grid) {
    if (GetGrid(grid->Owner())) return false;
    grids.push_back(grid);
    return true;
}

// Listeners of the destruction may destroy the entry again, or put another one into its cell.
bool GridService::DestroyGridEntry(GridEntry* entry, const GridEntryDestroyEventVO& event) const {
    GameGrid& grid = *entry->Grid();
    const GridCoordinates cell = entry->Coordinates();
    const auto log = GetService<MatchLogger>();
    if (!entry->IsOnGrid() || grid.GetEntry(cell) != entry) {
        log->Log(EntryDestroyFailedEvent(cell), grid.Owner());
        return false;
    }
    log->Log(EntryDestroyEvent(*entry, event.source), grid.Owner());
    entry->Destroy(event);
    if (grid.GetEntry(cell) == entry) grid.RemoveEntry(cell);
    GetSignal<GridEntryDestroyedSignal>().Dispatch(entry);
    return true;
}

std::vector<GridCoordinates> GridService::ClearGrid(int matchPlayerId, const GridEntryDestroyEventVO& event) const {
    GameGrid& grid = *model->GetGrid(matchPlayerId);
    std::vector<GridCoordinates> cells;
    const core::PooledList<GridEntry*> entries(grid.GetEntries());
    for (GridEntry* entry : entries) {
        if (!entry->IsOnGrid()) continue;
        cells.push_back(entry->Coordinates());
        entry->Destroy(event);
    }
    for (GridEntry* entry : entries) {
        if (grid.GetEntry(entry->Coordinates()) == entry) grid.RemoveEntry(entry->Coordinates());
    }
    return cells;
}

bool GridService::SwapGridEntries(int matchPlayerId, EMoveSources source, GridCoordinates a, GridCoordinates b) const {
    GameGrid& grid = *model->GetGrid(matchPlayerId);
    if (!grid.IsValidCoordinate(a) || !grid.IsValidCoordinate(b)) return false;
    GridEntry* const entryA = grid.GetEntry(a);
    GridEntry* const entryB = grid.GetEntry(b);
    if (!entryA && !entryB) return false;
    const int tick = GetModel<MatchStateModel>()->currentTick;
    grid.SwapEntries(a, b);
    if (entryA) entryA->UpdateCoordinate({source, tick, a, b});
    if (entryB) entryB->UpdateCoordinate({source, tick, b, a});
    return true;
}

GameGrid& GridService::GetLocalPlayerGrid() const { return *model->GetGrid(GetModel<PlayerModel>()->GetLocalPlayer()); }

GridEntry* GridService::GetEntryById(const GameGrid& grid, int entryId) const {
    const auto found = std::ranges::find(grid.GetEntries(), entryId, &GridEntry::Id);
    return found == grid.GetEntries().end() ? nullptr : *found;
}

std::vector<GridEntry*> GridService::GetEntries(const QuintaraPlayer* player,
                                                std::span<const GridCoordinates> cells) const {
    const GameGrid& grid = *model->GetGrid(player);
    std::vector<GridEntry*> entries;
    for (const GridCoordinates cell : cells) {
        if (GridEntry* entry = grid.GetEntry(cell)) entries.push_back(entry);
    }
    return entries;
}

bool GridService::HasMatchCount(const GameGrid& grid, int requiredCount) const {
    int count = 0;
    for (GridEntry* entry : grid.GetEntries()) {
        if (count >= requiredCount) break;
        if (entry->Attachment()->Type() == EAttachmentTypes::Spell && HasSpellMatch(grid, entry)) ++count;
    }
    return count >= requiredCount;
}

bool GridService::HasSpellMatch(const GameGrid& grid, GridEntry* entry) const {
    constexpr GridVector neighbours[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};
    return std::ranges::any_of(
        neighbours, [&](GridVector step) { return IsSpellMatch(entry, grid.GetEntry(entry->Coordinates() + step)); });
}

bool GridService::IsSpellMatch(GridEntry* a, GridEntry* b) const {
    if (!b) return false;
    SpellChain chain(a->Grid()->Owner());
    chain.entries = {a, b};
    return GetModel<MatchPlayerInputModel>()->spellChainRuleSet->IsSpellChainValid(chain, true);
}

bool GridService::IsSpellMatchSimple(const AGridEntryAttachment& a, const AGridEntryAttachment& b) {
    const bool hasSpell = a.Type() == EAttachmentTypes::Spell || b.Type() == EAttachmentTypes::Spell;
    return hasSpell && a.ManaType() == b.ManaType();
}

GridCoordinates GridService::GetEmptyNeighborCoordinate(const GameGrid& grid, GridCoordinates cell) const {
    constexpr GridVector neighbours[] = {{0, 1}, {-1, 0}, {1, 0}};
    std::array<GridCoordinates, std::size(neighbours)> candidates;
    int count = 0;
    for (const GridVector step : neighbours) {
        const GridCoordinates neighbour = cell + step;
        if (grid.IsValidCoordinate(neighbour) && !grid.GetEntry(neighbour)) candidates[count++] = neighbour;
    }
    return count == 0 ? GridCoordinates::Undefined : candidates[RandomOf(grid).Range(0, count)];
}

std::vector<int> GridService::GetFreeColumns(const GameGrid& grid) const {
    std::vector<int> columns;
    for (int x = 0; x < grid.Width(); ++x) {
        if (!grid.IsColumnFull(x)) columns.push_back(x);
    }
    return columns;
}

int GridService::GetRandomFillableColumn(const GameGrid& grid) const {
    if (grid.IsFull()) return RandomOf(grid).Range(0, grid.Width());
    return RandomOf(grid).GetRandom(GetFreeColumns(grid));
}

int GridService::GetEmptyColumnInRow(const GameGrid& grid, int row) const {
    std::vector<int> columns;
    for (int x = 0; x < grid.Width(); ++x) {
        if (!grid.GetEntry({x, row})) columns.push_back(x);
    }
    return columns.empty() ? -1 : RandomOf(grid).GetRandom(columns);
}

int GridService::GetEmptyRowInColumn(const GameGrid& grid, int column) const {
    int row = grid.Height();
    while (row > 0 && !grid.GetEntry({column, row - 1})) --row;
    return row < grid.Height() ? row : -1;
}

GridCoordinates GridService::GetRandomCoordinates(const GameGrid& grid) const {
    const int column = RandomOf(grid).Range(0, grid.Width());
    const int row = RandomOf(grid).Range(0, grid.Height());
    return {column, row};
}

int GridService::GetTokenCount(const GameGrid& grid, const TokenDefinition* token,
                               const MetaInformation& tokenMeta) const {
    return static_cast<int>(
        std::ranges::count_if(GetSpecificAttachments<TokenEntryAttachment>(grid), [&](const auto* each) {
            return (!token || *each->Definition() == *token) && each->Definition()->HasMeta(tokenMeta);
        }));
}

void GridEntryService::GetEntriesOfManaType(const QuintaraPlayer* player, const ManaDefinition* manaType,
                                            std::vector<GridEntry*>& container) const {
    for (GridEntry* entry : GetModel<GridModel>()->GetGrid(player)->GetEntries()) {
        if (entry->Attachment()->ManaType() == manaType) container.push_back(entry);
    }
}

int GridEntryService::GetSpellCount(const QuintaraPlayer* player, const MetaInformation& meta) const {
    const GameGrid& grid = *GetModel<GridModel>()->GetGrid(player);
    return static_cast<int>(std::ranges::count_if(GetSpecificAttachments<SpellEntryAttachment>(grid),
                                                  [&](const auto* card) { return card->Spell()->HasMeta(meta); }));
}

}
