/*
 * Checks how shader variant collections are warmed up: one alone, a list of them by a routine
 * spread over frames, and a list by a profiler that writes its ranking into a label. Warming is
 * observed through the picture cache, IsWarmedUp or the label's text. The lists contain a null
 * entry, which must take its turn without ending the run.
 */
#include "toolbox/views/shader_warmup.h"
#include "engine/animation/animated_property.h"
#include "engine/test_assets.h"
#include "engine/ui/screen.h"
#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

using engine::SceneObject;

using ShaderWarmupTest = ViewTest;

TEST_F(ShaderWarmupTest, ACollectionKeepsThePicturesOfItsFolder) {
    TestAssets assets;
    const auto isLoaded = [&](const std::string& file) {
        const std::string path = engine::The<engine::Assets>().FilePath(file);
        const float scale = engine::The<engine::Screen>().PixelsPerUnit();
        return engine::The<engine::PictureCache>().Find(path, scale) != nullptr;
    };
    // Both names begin with "fire", but only the first lies in that folder, so matching by bare
    // prefix would load fireplace.svg too and fail the last check.
    for (const char* const file : {"fire/flame.svg", "fireplace.svg"}) {
        assets.Write(file, R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>)");
    }
    ShaderVariantCollection fire;
    engine::FromJson(fire, R"({"folder": "fire"})");
    EXPECT_FALSE(isLoaded("fire/flame.svg"));
    fire.WarmUp();
    EXPECT_TRUE(isLoaded("fire/flame.svg"));
    EXPECT_FALSE(isLoaded("fireplace.svg"));
}

TEST_F(ShaderWarmupTest, CollectionsAreWarmedUpOneAFrame) {
    ShaderVariantCollectionsAsset asset;
    engine::FromJson(asset, R"({"collections": [{"type": "ShaderVariantCollection", "name": "Fire"}, null,
                                                {"type": "ShaderVariantCollection", "name": "Ice"}]})");
    std::string trace;
    const auto traceAfter = [&](int frames) {
        world.Frames(frames);
        for (const auto* each : asset.Collections()) trace += each && each->IsWarmedUp() ? "+" : "-";
        return std::exchange(trace, {});
    };
    engine::NewObject("loader").GetTransform().StartRoutine(asset.PrewarmCollectionRoutine(
        [&] { trace += "finished "; },
        [&](float share) { trace += std::to_string(static_cast<int>(share * 100)) + " "; }));
    // The routine runs its first step inside StartRoutine, before a frame passes. Three entries
    // give shares of 1/3, 2/3 and 1, which the cast cuts to 33, 66 and 100. The null entry uses up
    // a frame, and one more frame repeats 100 before finished comes.
    EXPECT_EQ(traceAfter(0), "33 +--");
    EXPECT_EQ(traceAfter(1), "66 +--");
    EXPECT_EQ(traceAfter(1), "100 +-+");
    EXPECT_EQ(traceAfter(1), "100 finished +-+");
}

TEST_F(ShaderWarmupTest, TheWarmupProfilerRanksItsCollections) {
    SceneObject& object = Make(R"({
        "name": "Profiler",
        "components": [{"type": "Label"}, {"type": "ShaderWarmupProfiler", "outputText": "@Profiler", "data": {
            "type": "ShaderVariantCollectionsAsset",
            "collections": [null, {"type": "ShaderVariantCollection", "name": "Fire"}]}}]})");
    auto& profiler = *object.Get<ShaderWarmupProfiler>();
    world.Frames(1);
    EXPECT_FALSE(profiler.IsEnabled());
    profiler.StartProfiling();
    world.Frames(2);
    EXPECT_FALSE(profiler.IsEnabled());
    EXPECT_EQ(object.Get<engine::Label>()->Text(), "Shader Warmups - 0ms\n1. Missing\n2. Fire - 0ms\n");
}

}
}
