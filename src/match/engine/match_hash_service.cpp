/*
 * Reduces the state of a match to one number by adding up the current tick, the values of each
 * player and the entries of his grid. The methods call each other from the whole match down to a
 * single entry. As a plain sum, the hash does not depend on the order of players or entries.
 */
#include "match/engine/match_hash_service.h"

#include "core/messaging/global_context.h"
#include "match/engine/match_state_model.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_model.h"
#include "match/players/mana_definition.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_model.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

// The 64 bits cannot overflow: every term fits into 32, and a match has fewer than 2^32 of them.

std::int64_t MatchHashService::GetGameHash() const {
    return GetModel<MatchStateModel>()->currentTick + GetPlayersHash();
}

std::int64_t MatchHashService::GetPlayersHash() const {
    const auto grids = GetModel<GridModel>();
    std::int64_t hash = 0;
    for (const QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        hash += GetPlayerHash(*player);
        // A player without a grid adds only his own values.
        if (const GameGrid* grid = grids->GetGrid(player)) hash += GetGridHash(*grid);
    }
    return hash;
}

std::int64_t MatchHashService::GetPlayerHash(const QuintaraPlayer& player) const {
    // Reveals that randomizers have been used differently even while level and hitpoints still
    // agree.
    const int usageCount = GetModel<MatchRandomizeModel>()->GetRandomizer(&player).UsageCount();
    // The first term is widened so that the whole sum is computed in 64 bits. A killed player adds
    // 1.
    return std::int64_t{player.Level()} + player.Seed() + player.XP() + player.MaxHitpoints() + player.Hitpoints() +
           usageCount + player.IsKilled();
}

std::int64_t MatchHashService::GetGridHash(const GameGrid& grid) const {
    std::int64_t hash = 0;
    for (const GridEntry* entry : grid.GetEntries()) hash += GetGridEntryHash(*entry);
    return hash;
}

std::int64_t MatchHashService::GetGridEntryHash(const GridEntry& entry) const {
    const AGridEntryAttachment& card = *entry.Attachment();
    const auto [x, y] = entry.Coordinates();
    const int manaType = card.ManaType() ? card.ManaType()->Id() : 0;
    const int kind = static_cast<int>(card.Type()) + 1;
    // An entry with id 7 and mana type 3 at (2, 1), whose `kind` is 1, gives 7 + 3 + 4 + 16 + 1 =
    // 31.
    return std::int64_t{entry.Id()} + manaType + x * x + 16 * y * y + kind;
}

}
