#include "match/grid/grid_commands.h"

#include "core/pools/list_pool.h"
#include "match/engine/match_state_model.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_signals.h"
#include "match/players/match_randomize_model.h"
#include "match/records/match_logger.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

using Cells = std::vector<GridCoordinates>;

// Adds the empty cells in this column and row; -1 means any.
void AddEmptyCells(const GameGrid& grid, int column, int row, Cells& candidates) {
    for (int x = 0; x < grid.Width(); ++x) {
        for (int y = 0; y < grid.Height(); ++y) {
            const bool isWanted = (column < 0 || x == column) && (row < 0 || y == row);
            if (isWanted && !grid.GetEntry({x, y})) candidates.push_back({x, y});
        }
    }
}

// Adds the wanted cell if it is free. Otherwise adds the free cells of the wanted column, of the wanted row, or of the
// whole grid.
void AddPlainCandidates(const GameGrid& grid, int x, int y, Cells& candidates) {
    if (grid.IsValidCoordinate({x, y}) && !grid.GetEntry({x, y})) return candidates.push_back({x, y});
    if (x >= 0 && x < grid.Width())
        AddEmptyCells(grid, x, -1, candidates);
    else if (y >= 0 && y < grid.Height())
        AddEmptyCells(grid, -1, y, candidates);
    if (candidates.empty()) AddEmptyCells(grid, -1, -1, candidates);
}

// Whether a card that slides in from the edge can reach this cell and stops there.
bool IsRestingCell(const GameGrid& grid, GridCoordinates cell, GridVector step) {
    const GridCoordinates next = cell + step;
    if (grid.IsValidCoordinate(next) && !grid.GetEntry(next)) return false;
    const GridVector back{-step.x, -step.y};
    for (GridCoordinates behind = cell + back; grid.IsValidCoordinate(behind); behind = behind + back) {
        if (grid.GetEntry(behind)) return false;
    }
    return true;
}

void AddRestingCells(const GameGrid& grid, GridVector direction, int column, int row, Cells& candidates) {
    AddEmptyCells(grid, column, row, candidates);
    std::erase_if(candidates, [&](GridCoordinates cell) {
        return (direction.x != 0 && !IsRestingCell(grid, cell, {direction.x, 0})) ||
               (direction.y != 0 && !IsRestingCell(grid, cell, {0, direction.y}));
    });
}

GridCoordinates ChooseCell(const GameGrid& grid, const GridEntrySpawnVO& spawn) {
    const GridCoordinates wanted{spawn.coordinateX, spawn.coordinateY};
    if (grid.IsValidCoordinate(wanted)) return wanted;
    const bool isWave = spawn.source == ESpawnSources::Wave;
    const GridCoordinates cell = GetService<GridSpawnService>()->GetSpawnCoordinates(grid, !isWave, wanted.x, wanted.y);
    return cell.IsValid() || isWave ? cell : GetService<GridService>()->GetRandomCoordinates(grid);
}

// Whether the new card can use the cell. Destroys the card that is there, if `entryOverrideAllowed` is set.
bool MakeRoom(const GameGrid& grid, GridCoordinates cell, const GridEntrySpawnVO& spawn) {
    if (!cell.IsValid()) return false;
    GridEntry* const occupant = grid.GetEntry(cell);
    if (!occupant) return true;
    if (!spawn.entryOverrideAllowed) return false;
    // A card that is just being destroyed is still in its cell, which counts as free.
    if (!occupant->IsOnGrid()) return true;
    GetSignal<DestroyGridEntrySignal>().Dispatch(
        occupant, {EDestructionSources::Effect, spawn.spawner, spawn.attachment->ManaType()});
    return !grid.GetEntry(cell);  // a listener may have filled the cell again
}

}

GridCoordinates GridSpawnService::GetSpawnCoordinates(const GameGrid& grid, bool allowSpawnInBetween, int x,
                                                      int y) const {
    if (grid.IsFull()) return GridCoordinates::Undefined;
    const GridVector direction = GetModel<GridModel>()->GetSpawnDirection(grid.Owner()->MatchPlayerId());
    const bool hasDirection = direction != GridVector();
    core::PooledList<GridCoordinates> candidates;
    if (hasDirection) AddRestingCells(grid, direction, x, y, candidates);
    if (candidates.empty() && (!hasDirection || allowSpawnInBetween)) AddPlainCandidates(grid, x, y, candidates);
    if (candidates.empty()) return GridCoordinates::Undefined;
    return GetModel<MatchRandomizeModel>()->GetRandomizer(grid.Owner()).GetRandom(candidates);
}

void SpawnGridEntry(const GridModel& model, const GridEntrySpawnVO& spawn) {
    const auto state = GetModel<MatchStateModel>();
    if (!state->isMatchRunning) return;
    GameGrid& grid = *model.GetGrid(spawn.owner);
    const auto log = GetService<MatchLogger>();
    const GridCoordinates cell = ChooseCell(grid, spawn);
    if (!MakeRoom(grid, cell, spawn)) {
        log->Log(EntrySpawnFailedEvent(cell), grid.Owner());
        return GetSignal<GridEntrySpawnDeniedSignal>().Dispatch(spawn);
    }
    const int id = GetService<GridEntryService>()->GenerateEntryId();
    auto* const entry = MakeInMatch<GridEntry>(id, &grid, spawn.attachment, spawn.source, state->currentTick);
    log->Log(EntrySpawnEvent(spawn, cell), spawn.owner);
    grid.ReplaceEntry(cell, entry);
    GetSignal<GridEntrySpawnedSignal>().Dispatch(spawn.owner, entry);
    entry->Spawn({spawn.source, spawn.spawner, cell});
    GetSignal<UpdateGridsSignal>().Dispatch();
}

}
