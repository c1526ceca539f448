/*
 * Checks that the curtain leaves and calls back exactly once even when its scene never reports
 * ready and its animator is switched off: no call after waits of 1 and 4, one call after 4 more.
 */
#include "meta/menu/scene_loading_curtain.h"

#include "meta/menu/menu_test.h"

namespace quintara::meta {
namespace {

using Curtain = MenuTest;

TEST_F(Curtain, GoesInTheEndEvenIfTheSceneIsNeverReadyAndItsAnimatorSticks) {
    int calls = 0;
    const app::Scenes::SceneEntry neverReady{"Menu", std::make_shared<core::BoolCondition>(false)};
    SceneLoadingCurtain::SetupLoading({neverReady, 1, [&] { ++calls; }});
    engine::The<engine::SceneSystem>().Load("SceneLoading", engine::ESceneMode::Additive);
    Wait(1);
    Find<SceneLoadingCurtain>().Object().Get<engine::Animator>()->SetEnabled(false);
    Wait(4);
    EXPECT_EQ(calls, 0);
    Wait(4);
    EXPECT_EQ(calls, 1);
    EXPECT_THAT(StartedDevices::Scenes(), testing::ElementsAre("Menu"));
}

}
}
