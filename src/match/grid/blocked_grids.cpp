/*
 * Frees grids on which a player is stuck. Each update counts, per owner, how many updates in a row
 * have found the grid blocked, and one unblocked update sets the count back to zero. When the
 * count is used up, the cards are removed in up to two passes and a signal reports them.
 */
#include <algorithm>

#include "core/messaging/global_context.h"
#include "core/pools/list_pool.h"
#include "match/grid/grid_commands.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_signals.h"
#include "match/spells/token_definition.h"
#include "match/spells/token_model.h"

namespace quintara::match {

using core::GlobalContext::GetService;

static bool IsBlocked(const GameGrid& grid) {
    return grid.IsFull() && !GetService<GridService>()->HasMatchCount(grid, 1) &&
           GetService<TokenService>()->GetTimedTokenCount(grid) == 0;
}

// Whether a card of the next wave could land beside another card.
static bool HasAdjacentFreeFields(const GameGrid& grid) {
    // Three or more free cells count as enough without a look at the columns: of 25 cells, 22
    // cards return here, while 23 go on to the check.
    if (grid.GetEntryCount() < grid.Size() - 2) return true;
    const auto service = GetService<GridService>();
    return std::ranges::any_of(service->GetFreeColumns(grid), [&](int column) {
        const GridCoordinates cell = GetService<GridSpawnService>()->GetSpawnCoordinates(grid, false, column, -1);
        return cell.IsValid() && service->GetEmptyNeighborCoordinate(grid, cell).IsValid();
    });
}

static void Clear(GameGrid& grid) {
    const GridEntryDestroyEventVO event{EDestructionSources::Clear, grid.Owner()};
    std::vector<GridEntry*> removed;
    // Works on a copy, because RemoveEntry erases from the list that GetEntries returns. Both
    // passes share this copy, so the second must skip the cards that the first has removed.
    const core::PooledList<GridEntry*> entries(grid.GetEntries());
    const auto remove = [&](auto isClearable) {
        for (GridEntry* entry : entries) {
            if (!entry->IsOnGrid() || !isClearable(*entry->Attachment())) continue;
            grid.RemoveEntry(entry->Coordinates());
            removed.push_back(entry);
            entry->Destroy(event);
        }
    };
    remove([](const AGridEntryAttachment& card) { return card.Type() != EAttachmentTypes::Token; });
    // Tokens stay if removing the other cards has made enough room.
    if (!HasAdjacentFreeFields(grid)) {
        remove([](const AGridEntryAttachment& card) {
            const auto* const token = card.As<TokenEntryAttachment>();
            return token && token->Definition()->canBeClearedByBoard;
        });
    }
    core::GlobalContext::GetSignal<BlockedGridClearedSignal>().Dispatch({grid.Owner(), std::move(removed)});
}

void BlockedGridClearing::Update() {
    for (GameGrid* grid : model->Grids()) {
        int& turns = blockedTurns[grid->Owner()];
        if (!IsBlocked(*grid))
            turns = 0;
        else if (turns < 2)
            ++turns;
        else
            Clear(*grid);
    }
}

}
