/*
 * Checks modules that change the grid or its force after a cast, before a wave and on a level-up.
 * Bind turns the JSON of one module into a step that GridMatch runs on its binder, together with
 * the services the module may need. A test then fills the grid, dispatches the signal in question
 * and looks at what is left.
 */
#include <gmock/gmock.h>

#include "match/classes.h"
#include "match/engine/input_signals.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_match.h"
#include "match/grid/grid_waves.h"
#include "match/players/match_mana.h"
#include "match/players/player_signals.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_entity.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;

// Binds one more module, as it is authored, and what it may need.
GridMatch::Binding Bind(const std::string& json) {
    // The text is copied into the lambda, since the step can run after the parameter is gone.
    return [json](core::ContextBinder& binder) {
        RegisterClasses();
        auto& assets = engine::The<engine::Assets>();
        auto& levels = assets.Create<MatchLevelingDefinition>();
        // Far above the 2 or 3 points earned below, so no case reaches a level-up.
        levels.requiredLevelUpXp = {100};
        binder.BindService(std::make_shared<SpellChainConsumerService>());
        binder.BindModel(std::make_shared<ChargeBarModifierModel>());
        BindPlayerLevels(binder, levels);
        BindManaSystem(binder);
        std::unique_ptr<AGameModuleDefinition> module;
        engine::FromJson(module, json);
        module->Bind(binder);
        // Ownership moves to the assets last, because the pointer is empty afterwards and Bind
        // still needs it.
        assets.Keep(std::move(module));
    };
}

TEST(GridRuleModules, ClearCardsAfterACast) {
    const struct {
        std::string module;
        GridMatch::Rows left;
        int xp, drops;
    } cases[] = {
        {R"({"type": "ClearCoordinatesOnCastModule", "generateXp": true, "coordinateList": [[0, 1], [3, 3], [9, 9]]})",
         {"....", "....", ".#..", "..b."},
         2,
         0},
        {R"({"type": "ClearGridOnCastModule", "generateXp": true})", {"....", "....", ".#..", "...."}, 3, 3},
        {R"({"type": "ClearGridOnCastModule", "clearTokens": true})", {"....", "....", "....", "...."}, 0, 0},
    };
    for (const auto& c : cases) {
        GridMatch match({4, 4}, Bind(c.module));
        match.Fill({"...b", "....", "b#..", "Aab."});
        int drops = 0;
        GetSignal<DropManaSignal>().AddListener([&](const ManaDropData&) { ++drops; });
        auto& chain = *MakeInMatch<SpellChain>(match.player);
        chain.entries = {match.grid->GetEntry({0, 0}), match.grid->GetEntry({1, 0})};
        GetSignal<SpellChainLockedInSignal>().Dispatch(chain);
        // The two cards of the chain leave the grid as well but bring no experience: clearing the
        // grid yields 3 for the three other cards. The token '#' stays unless clearTokens is set,
        // and the cell (9, 9) outside the grid is passed over.
        EXPECT_EQ(match.Shown(), c.left);
        EXPECT_EQ(match.player->XP(), c.xp);
        EXPECT_EQ(drops, c.drops);
    }
}

TEST(GridRuleModules, MakeRoomForAWaveAndTurnTheGrid) {
    GridMatch match({4, 4}, Bind(R"({"type": "DeleteEntryOnWaveSpawnModule", "amount": 9, "allowedColumns": [0, 1],
                       "allowedRows": [0]})"));
    match.Fill({"....", "....", "ab..", "abc."});
    match.input->GetPlayerInputState(match.player).CurrentSpellChain().entries = {match.grid->GetEntry({1, 0})};
    GetSignal<BeforeSpawningWaveSignal>().Dispatch(match.player);
    // Column 0 and column 1 of row 0 are allowed, but the card at (1, 0) is part of the current
    // chain and is spared. An amount of 9 simply takes the one card that remains.
    EXPECT_THAT(match.Shown(), ElementsAre("....", "....", "ab..", ".bc."));

    GridMatch turning({4, 4}, Bind(R"({"type": "RotateGridForceOnLevelUpModule", "angle": 90})"));
    GetService<GridForceService>()->SetForceForAllPlayers({0, -1});
    GetSignal<PlayerLeveledUpSignal>().Dispatch({turning.player, 2, 1});
    // A quarter turn counterclockwise takes (x, y) to (-y, x), so (0, -1) becomes (1, 0).
    EXPECT_EQ(GetModel<GridForceModel>()->GetGridForce(2), (GridVector{1, 0}));
}

}
}
