#include "toolbox/views/shader_warmup.h"
#include "engine/animation/animated_property.h"
#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

using engine::SceneObject;

using ShaderWarmupTest = ViewTest;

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
