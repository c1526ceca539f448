/*
 * Checks the loading of scenes from command to change. LoadSceneCommand announces a load and
 * starts it, SceneModel knows the running one, and the change comes with a later frame; the
 * fixture writes the scene files and collects the signals in heard. The final test covers
 * RuntimeStateModel, which has no part in this.
 */
#include "app/scenes/scene_management.h"

#include <gmock/gmock.h>

#include "app/core_services.h"
#include "app/services/runtime_state_model.h"
#include "engine/test_assets.h"

namespace quintara::app {
namespace {

using core::GlobalContext::GetSignal;

class SceneLoadingTest : public testing::Test {
protected:
    SceneLoadingTest() {
        for (const std::string scene : {"Menu", "Game", "SceneLoading"}) {
            files.Write("scenes/" + scene + ".json", R"({"objects": []})");
        }
        GetSignal<BeforeLoadingSceneSignal>().AddListener([this] { heard += "before "; });
        GetSignal<StartedLoadingSceneSignal>().AddListener([this](const std::string& name) { heard += name + " "; });
        GetSignal<BeforeChangingSceneSignal>().AddListener([this] { heard += "changing "; });
    }
    // Gives what was signalled during Execute alone; the change to the scene is heard only through
    // PassFrame.
    std::string Load(LoadSceneVO vo) {
        command->Execute(vo);
        return std::exchange(heard, "");
    }
    std::string PassFrame() {
        world.Frames(1);
        return std::exchange(heard, "");
    }

    TestWorld world;
    TestAssets files;
    std::shared_ptr<SceneModel> model = std::make_shared<SceneModel>();
    std::shared_ptr<LoadSceneCommand> command = std::make_shared<LoadSceneCommand>(model);
    std::string heard;
};

TEST_F(SceneLoadingTest, LoadsOneSceneAtATime) {
    EXPECT_EQ(Load({Scenes::Menu}), "before Menu ");
    EXPECT_EQ(Load({Scenes::Game}), "") << "refused";
    EXPECT_TRUE(model->IsLoadingScene());
    EXPECT_EQ(PassFrame(), "changing ");
    EXPECT_FALSE(model->IsLoadingScene());
    EXPECT_EQ(engine::The<engine::SceneSystem>().ActiveScene().Name(), "Menu");
}

TEST_F(SceneLoadingTest, AnAsynchronousLoadWaitsForItsRequester) {
    EXPECT_EQ(model->LoadingProgess(), 0);
    Load({.scene = Scenes::Game, .asyncLoading = true, .activateImmediately = false});
    // Menu finishes loading while Game still waits for its activation. The model must not take
    // that for the end of its own load.
    engine::The<engine::SceneSystem>().Load("Menu", engine::ESceneMode::Additive);
    EXPECT_EQ(PassFrame(), "") << "another scene than this one was loaded";
    EXPECT_GT(model->LoadingProgess(), 0);
    model->LoadingOperation()->SetAllowActivation(true);
    EXPECT_EQ(PassFrame(), "changing ");
    EXPECT_EQ(model->LoadingProgess(), 0);
}

TEST_F(SceneLoadingTest, WhatFailsDoesNotKeepOtherScenesFromLoading) {
    EXPECT_EQ(Load({Scenes::Streaming}), "before ") << "there is no such file";
    // The listener throws in the middle of the change to Menu. If the model stayed in its loading
    // state, Game would be refused below.
    GetSignal<BeforeChangingSceneSignal>().AddListenerOnce([] { throw engine::Error("broken"); });
    EXPECT_EQ(Load({Scenes::Menu}), "before Menu ");
    PassFrame();
    EXPECT_EQ(Load({Scenes::Game}), "before Game ");
}

TEST_F(SceneLoadingTest, BehindTheCurtainTheTargetIsAnnounced) {
    EXPECT_EQ(Load({.scene = Scenes::Game, .showCurtain = true}), "before Game ");
    // This frame brings the SceneLoading scene and not Game yet, so no change is signalled.
    EXPECT_EQ(PassFrame(), "");
    EXPECT_TRUE(engine::The<engine::SceneSystem>().FindScene("SceneLoading"));
    EXPECT_TRUE(model->IsLoadingScene()) << "until the curtain has opened";
}

TEST(RuntimeStateModel, KeepsOneStateOfEachClass) {
    struct MapState : IRuntimeState {
        int area = 5;
    };
    struct ShopState : IRuntimeState {};
    RuntimeStateModel model;
    EXPECT_EQ(model.GetRuntimeStateIfAvailable<MapState>(), nullptr);
    // GetRuntimeState makes the state when there is none and returns a reference, so the 7 written
    // here is found again below.
    model.GetRuntimeState<MapState>().area = 7;
    EXPECT_EQ(model.GetRuntimeStateIfAvailable<MapState>()->area, 7);
    EXPECT_EQ(model.GetRuntimeStateIfAvailable<ShopState>(), nullptr);
}

}
}
