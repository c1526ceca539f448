/*
 * Runs the loader on small coroutines and checks the order of steps, the progress and the result
 * it reports. One log takes both the steps' names and the outcome, so it shows what ran and how it
 * ended.
 */
#include "match/view/loader.h"

#include <gtest/gtest.h>

#include "engine/scene_object.h"
#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "match/view/loading_steps.h"

namespace quintara::match {

using engine::Routine;

// The name is taken by value because the coroutine outlives the call; the log is a reference and
// must outlive the loading. With 0 frames it finishes without waiting.
static Routine Wait(std::vector<std::string>& log, std::string name, int frames) {
    for (; frames > 0; --frames) co_await engine::NextFrame();
    log.push_back(name);
}
static Routine Fail() {
    // Waiting first makes the error come in a later frame and not inside Load().
    co_await engine::NextFrame();
    throw engine::Error("broken");
}

TEST(Loader, RunsItsStepsOneAfterTheOther) {
    TestWorld world;
    auto& loader = engine::NewObject("Loader").Add<Loader>();
    std::vector<std::string> log;
    std::vector<float> progress;
    loader.OnLoadingProgressUpdated = [&](float share) { progress.push_back(share); };
    loader.OnLoadingFinished = [&](ELoadingResults result) {
        log.push_back(result == ELoadingResults::Finished ? "finished" : "ended early");
    };
    const auto load = [&](std::vector<LoadingStep> steps) {
        log.clear();
        loader.SetLoadingSteps(std::move(steps));
        loader.Load();
        loader.Load();  // refused
    };
    const LoadingStep slow = [&] { return Wait(log, "slow", 3); }, quick = [&] { return Wait(log, "quick", 0); };

    load({slow, quick});
    loader.SetLoadingSteps({});  // refused
    world.Frames(10);
    EXPECT_EQ(log, (std::vector<std::string>{"slow", "quick", "finished"}));
    // Two steps give 0.5 and 1, and the finish reports 1 once more.
    EXPECT_EQ(progress, (std::vector<float>{0.5f, 1, 1}));

    load({Fail, quick});
    world.Frames(10);
    EXPECT_EQ(log, (std::vector<std::string>{"ended early"})) << "after a step that failed";

    load({slow, quick});
    loader.Abort();
    world.Frames(10);
    EXPECT_EQ(log, (std::vector<std::string>{"ended early"})) << "aborted";

    // Without steps Load() finishes before it returns, so the second call in load() is not refused
    // and reports again.
    load({});
    EXPECT_EQ(log, (std::vector<std::string>{"finished", "finished"})) << "there is nothing to wait for";
    EXPECT_FALSE(loader.IsLoading());
}

TEST(Loader, WaitsForAScene) {
    TestWorld world;
    TestAssets files;
    files.Write("scenes/GameUI.json", R"({"objects": [{"name": "Interface"}]})");
    auto& loader = engine::NewObject("Loader").Add<Loader>();
    bool isThere = false;
    loader.OnLoadingFinished = [&](ELoadingResults) {
        // The scene is looked up inside the callback, since it must be there by the time the
        // finish is reported.
        isThere = engine::The<engine::SceneSystem>().FindScene("GameUI") != nullptr;
    };
    loader.SetLoadingSteps({AdditiveSceneLoadingStep("GameUI")});
    loader.Load();
    world.Frames(5);
    EXPECT_TRUE(isThere);
}

}
