/*
 * Checks that the game hash is a plain sum over the match, so that each part can be added up by
 * hand: first with an empty grid, then with one card on it.
 */
#include "match/engine/match_hash_service.h"

#include <gtest/gtest.h>

#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_model.h"
#include "match/players/mana_definition.h"
#include "match/players/match_randomize_model.h"
#include "match/test_match.h"

namespace quintara::match {
namespace {

TEST(MatchHashService, SumsUpTheStateOfTheMatch) {
    const auto grids = std::make_shared<GridModel>(GridVector{4, 4});
    TestMatch match([&](core::ContextBinder& binder) { binder.BindModel(grids); });
    // With a single player the sum has one player's share in it.
    match.configuration->matchParticipants = {match.first};
    match.Setup();
    QuintaraPlayer* player = match.players[0];
    grids->AddGrid(MakeInMatch<GameGrid>(player, 4, 4));
    // Draws once, so that the number of draws counts as 1 and not as 0.
    core::GlobalContext::GetModel<MatchRandomizeModel>()->GetRandomizer(player).NextInt();
    match.state->currentTick = 10;

    const MatchHashService service;
    const int level = 1, seed = 1, hitPoints = 100, draws = 1;
    // The hitpoints count twice, as the present and the maximum value: 10 + 1 + 1 + 200 + 1 = 213.
    EXPECT_EQ(service.GetGameHash(), 10 + level + seed + 2 * hitPoints + draws);

    const auto& mana = MakeDefinition<ManaDefinition>(3);
    const GridCoordinates cell{2, 1};
    auto* entry = MakeInMatch<GridEntry>(7, grids->GetGrid(player), MakeInMatch<ManaEntryAttachment>(&mana, 1, false),
                                         ESpawnSources::Wave, 0);
    grids->GetGrid(player)->ReplaceEntry(cell, entry);
    entry->Spawn({ESpawnSources::Wave, player, cell});
    // The 7 is the id of the entry and the 3 that of its mana. The sum of 32 goes into the game
    // hash below.
    EXPECT_EQ(service.GetGridEntryHash(*entry), 7 + 3 + 4 + 16 + 2);
    player->SetHitpoints(-5);
    // Hitpoints below zero count as 0, which leaves the maximum of 100: 10 + 1 + 1 + 100 + 1 + 32
    // = 145.
    EXPECT_EQ(service.GetGameHash(), 10 + level + seed + hitPoints + draws + 32);
}

}
}
