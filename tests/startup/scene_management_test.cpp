/*
 * Runs LoadSceneCommand against small scene files and compares the signals it sends with an
 * expected text. The fixture's listeners append a word per signal to one string, and Load and
 * PassFrame return that string and empty it, so each check sees only what its own step caused. The
 * model tells whether a load is still going on. A last test, without the fixture, covers the store
 * of runtime states.
 */
#include "startup/scene_management.h"

#include <gmock/gmock.h>

#include "app/core_services.h"
#include "app/services/runtime_state_model.h"
#include "engine/test_assets.h"

namespace quintara::startup {
namespace {

using core::GlobalContext::GetSignal;

class SceneLoadingTest : public testing::Test {
protected:
    SceneLoadingTest() {
        // Only these three scenes exist as files, which is why a request for the streaming scene
        // fails below.
        for (const std::string scene : {"Menu", "Game", "SceneLoading"}) {
            files.Write("scenes/" + scene + ".json", R"({"objects": []})");
        }
        GetSignal<app::BeforeLoadingSceneSignal>().AddListener([this] { heard += "before "; });
        GetSignal<app::StartedLoadingSceneSignal>().AddListener(
            [this](const std::string& name) { heard += name + " "; });
        GetSignal<app::BeforeChangingSceneSignal>().AddListener([this] { heard += "changing "; });
    }
    std::string Load(app::LoadSceneVO vo) {
        command->Execute(vo);
        return std::exchange(heard, "");
    }
    std::string PassFrame() {
        world.Frames(1);
        return std::exchange(heard, "");
    }

    // Members are built in this order and destroyed in reverse, so the world outlives the files
    // and the command.
    TestWorld world;
    TestAssets files;
    std::shared_ptr<SceneModel> model = std::make_shared<SceneModel>();
    std::shared_ptr<LoadSceneCommand> command = std::make_shared<LoadSceneCommand>(model);
    std::string heard;
};

TEST_F(SceneLoadingTest, LoadsOneSceneAtATime) {
    EXPECT_EQ(Load({app::Scenes::Menu}), "before Menu ");
    // A refused request sends no signal at all, not even the first one.
    EXPECT_EQ(Load({app::Scenes::Game}), "") << "refused";
    EXPECT_TRUE(model->IsLoadingScene());
    EXPECT_EQ(PassFrame(), "changing ");
    EXPECT_FALSE(model->IsLoadingScene());
    EXPECT_EQ(engine::The<engine::SceneSystem>().ActiveScene().Name(), "Menu");
}

TEST_F(SceneLoadingTest, AnAsynchronousLoadWaitsForItsRequester) {
    EXPECT_EQ(model->LoadingProgess(), 0);
    Load({.scene = app::Scenes::Game, .asyncLoading = true, .activateImmediately = false});
    // The additive load finishes in the next frame while the requested one still waits for its
    // activation, so the command must not take the wrong scene for its own.
    engine::The<engine::SceneSystem>().Load("Menu", engine::ESceneMode::Additive);
    EXPECT_EQ(PassFrame(), "") << "another scene than this one was loaded";
    EXPECT_GT(model->LoadingProgess(), 0);
    model->LoadingOperation()->SetAllowActivation(true);
    EXPECT_EQ(PassFrame(), "changing ");
    EXPECT_EQ(model->LoadingProgess(), 0);
}

TEST_F(SceneLoadingTest, WhatFailsDoesNotKeepOtherScenesFromLoading) {
    EXPECT_EQ(Load({app::Scenes::Streaming}), "before ") << "there is no such file";
    // Throws once, in the frame that changes to the menu. The model must be free again after that,
    // or the next request would be refused with an empty text.
    GetSignal<app::BeforeChangingSceneSignal>().AddListenerOnce([] { throw engine::Error("broken"); });
    EXPECT_EQ(Load({app::Scenes::Menu}), "before Menu ");
    PassFrame();
    EXPECT_EQ(Load({app::Scenes::Game}), "before Game ");
}

TEST_F(SceneLoadingTest, BehindTheCurtainTheTargetIsAnnounced) {
    // The signal carries the name of the target, although the scene that opens first is
    // SceneLoading.
    EXPECT_EQ(Load({.scene = app::Scenes::Game, .showCurtain = true}), "before Game ");
    EXPECT_EQ(PassFrame(), "");
    EXPECT_TRUE(engine::The<engine::SceneSystem>().FindScene("SceneLoading"));
    EXPECT_TRUE(model->IsLoadingScene()) << "until the curtain has opened";
}

TEST(RuntimeStateModel, KeepsOneStateOfEachClass) {
    struct MapState : app::IRuntimeState {
        int area = 5;
    };
    struct ShopState : app::IRuntimeState {};
    app::RuntimeStateModel model;
    EXPECT_EQ(model.GetRuntimeStateIfAvailable<MapState>(), nullptr);
    model.GetRuntimeState<MapState>().area = 7;
    // A new state would have 5, so 7 proves that the second call found the object the first one
    // had created.
    EXPECT_EQ(model.GetRuntimeStateIfAvailable<MapState>()->area, 7);
    EXPECT_EQ(model.GetRuntimeStateIfAvailable<ShopState>(), nullptr);
}

}
}
