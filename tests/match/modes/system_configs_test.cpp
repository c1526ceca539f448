/*
 * Loads a context definition from JSON whose configs bring in the spell, input, mana, emote and
 * grid systems, and installs it once the match has started. The test then gives the players their
 * grids, spawns a card through a signal and lets ticks pass to see the grid services move it. The
 * context is taken out again by its name at the end.
 */
#include <gtest/gtest.h>

#include "core/messaging/scene_context.h"
#include "engine/test_assets.h"
#include "match/classes.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_signals.h"
#include "match/grid/grid_waves.h"
#include "match/players/mana_definition.h"
#include "match/test_match.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;

TEST(SystemConfigs, BindAMatchThatHasNoModulesForIt) {
    TestMatch match;
    TestAssets files;
    RegisterClasses();
    engine::Classes::Register<core::GameContextDefinition>();
    files.Write("systems.json", R"({"type": "GameContextDefinition", "contextName": "Systems", "configs": [
        {"type": "SpellSystemConfig", "durationDefinition": {}}, {"type": "GridSystemConfig"},
        {"type": "MatchInputConfig"}, {"type": "ManaSystemConfig"}, {"type": "MatchEmotesConfig"}]})");
    match.Start();
    auto systems = engine::The<engine::Assets>().Load<core::GameContextDefinition>("systems").CreateContext();
    core::GlobalContext::InstallContext(systems);
    // The JSON names no interval, so 10 is the default.
    EXPECT_EQ(GetModel<GridWaveModel>()->WaveSpawnInterval(), 10);

    for (QuintaraPlayer* each : match.players) {
        EXPECT_TRUE(GetModel<GridModel>()->AddGrid(MakeInMatch<GameGrid>(each, 4, 4))) << "they make none";
    }
    QuintaraPlayer* const player = match.players[0];
    const GameGrid* const grid = GetModel<GridModel>()->GetGrid(player);
    auto* const card = MakeInMatch<ManaEntryAttachment>(&MakeDefinition<ManaDefinition>(1), 1, false);
    core::GlobalContext::GetSignal<SpawnGridEntrySignal>().Dispatch(
        {ESpawnSources::Effect, -1, player, player, card, false, 2, 3});
    match.PassTicks(1);
    EXPECT_TRUE(grid->GetEntry({2, 3})) << "nothing pulls at it";
    // Without a force the card stayed at (2, 3) for a tick. The force (0, -1) pulls it toward row
    // 0, and it covers all three rows within the next tick.
    core::GlobalContext::GetService<GridForceService>()->SetForceForAllPlayers({0, -1});
    match.PassTicks(1);
    EXPECT_TRUE(grid->GetEntry({2, 0}));
    core::GlobalContext::UninstallContext("Systems");
}

}
}
