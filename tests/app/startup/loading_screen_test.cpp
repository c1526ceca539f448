/*
 * Runs the start of the game in a test world: the loading screen has to reach the title scene by
 * itself, and once more after a reload signal.
 */
#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/context/vellmora_game_context.h"
#include "app/services/runtime_state_model.h"
#include "core/messaging/global_context.h"
#include "engine/scenes.h"
#include "engine/test_world.h"
#include "game_classes.h"
#include "meta/menu/menu_runtime_state.h"

namespace quintara::app {
namespace {

using core::GlobalContext::GetModel;
using engine::SceneSystem;
using engine::The;

// With the game's own files.
TEST(LoadingScreen, LeadsToTheFirstSceneAndAgainAfterAReload) {
    TestWorld world;
    RegisterGameClasses();
    const auto scene = [] { return The<SceneSystem>().ActiveScene().Name(); };
    const auto waitForTitle = [&] {
        // Gives up after 100 frames, so a start that hangs fails the test instead of blocking it.
        for (int i = 0; i < 100 && scene() != "Title"; ++i) world.Frames(1);
        return scene() == "Title";
    };
    The<SceneSystem>().Load("LoadingScreen");
    ASSERT_TRUE(waitForTitle());

    // Kept as a reference and read again after the reload, so the reload has to clear this state
    // in place and not replace it.
    auto& snapshot = GetModel<RuntimeStateModel>()->GetRuntimeState<meta::MenuRuntimeState>().dialogSnapshot;
    snapshot.TakeSnapshot(std::vector<ui::ADialog*>());
    core::GlobalContext::GetSignal<ReloadGameSignal>().Dispatch();
    world.Frames(1);
    // Checked before waiting again; if the old title were still active, the wait would succeed at
    // once and prove nothing.
    EXPECT_EQ(scene(), "LoadingScreen");
    EXPECT_FALSE(snapshot.HasSnapshot());
    EXPECT_TRUE(waitForTitle());
    // The first start does not count as a reload.
    EXPECT_EQ(GetModel<GameLoadModel>()->gameReloadCounter, 1);
}

}
}
