/*
 * Tests several small view components on objects built from JSON: a sprite group, a sorting
 * helper, a toggle, a layouter, and the warming of shader collections. Each test changes a field
 * or calls a method, lets frames pass where the component needs them, and compares what can then
 * be seen. The frame counts are part of what is checked, since some effects come at once and
 * others only with a later frame.
 */
#include "engine/animation/animated_property.h"
#include "toolbox/views/shader_warmup.h"
#include "toolbox/views/sprite_renderers.h"
#include "toolbox/views/toggles.h"
#include "toolbox/views/ui_layouter.h"
#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

using engine::Color;
using engine::SceneObject;
using engine::SpriteRenderer;

using SmallViewsTest = ViewTest;

TEST_F(SmallViewsTest, ASpriteGroupFollowsItsAnimatedFields) {
    SceneObject& object = Make(R"({
        "components": [{"type": "SpriteGroup", "color": [1, 0, 0, 1]}],
        "children": [{"name": "Hidden", "active": false, "components": [{"type": "SpriteRenderer"}]}]})");
    auto& sprite = *object.GetBelow<SpriteRenderer>();
    // Make alone applies the group's colour, before a frame runs and although the child is
    // inactive. Color{1, 0, 0} equals the authored [1, 0, 0, 1] because alpha defaults to 1.
    EXPECT_EQ(sprite.GetColor(), (Color{1, 0, 0}));
    sprite.SetColor({0, 1, 0});
    world.Frames(1);
    EXPECT_EQ(sprite.GetColor(), (Color{0, 1, 0})) << "nothing has changed";
    engine::AnimatedProperty(object, "SpriteGroup.color.a").Set({0.5f});
    engine::AnimatedProperty(object, "SpriteGroup.rendererEnabled").Set({0});
    world.Frames(1);
    EXPECT_EQ(sprite.GetColor(), (Color{1, 0, 0, 0.5f}));
    EXPECT_FALSE(sprite.IsEnabled());
    // forceUpdate makes the group write its fields again though none of its colour values has
    // changed, so the green set by hand is lost.
    engine::AnimatedProperty(object, "SpriteGroup.forceUpdate").Set({1});
    sprite.SetColor({0, 1, 0});
    world.Frames(1);
    EXPECT_EQ(sprite.GetColor(), (Color{1, 0, 0, 0.5f}));
}

TEST_F(SmallViewsTest, SortingLayersAreSetForWholeHierarchies) {
    SceneObject& object = Make(R"({
        "components": [{"type": "SpriteRenderer", "sorting": {"order": 3}}],
        "children": [{"active": false, "components": [{"type": "SpriteRenderer"}]}]})");
    const auto sprites = object.GetAllBelow<SpriteRenderer>();
    const auto expect = [&](engine::Sorting first, engine::Sorting second) {
        EXPECT_EQ(sprites[0]->GetSorting(), first);
        EXPECT_EQ(sprites[1]->GetSorting(), second);
    };
    using engine::ESortingLayer;
    SpriteRendererHelper::SetSortingLayerInHierarchy(object, "Tutorial", false);
    // With false the inactive child keeps its default sorting, and the root keeps order 3 because
    // this overload takes no order.
    expect({ESortingLayer::Tutorial, 3}, {});
    SpriteRendererHelper::SetSortingLayerInHierarchy(object, "Popup", 7, true);
    expect({ESortingLayer::Popup, 7}, {ESortingLayer::Popup, 7});
}

TEST_F(SmallViewsTest, TogglesShowTheirState) {
    SceneObject& object = Make(R"({
        "components": [{"type": "ToggleableSceneObject", "isActive": true, "activeState": "@On", "inactiveState": "@Off"}],
        "children": [{"name": "On", "active": false}, {"name": "Off"}]})");
    struct {
        const char* call;
        bool isOn;
    } cases[] = {{"", true}, {"Activate", true}, {"Deactivate", false}, {"Toggle", true}, {"Toggle", false}};
    for (const auto& c : cases) {
        // Call tells whether a method was run, so it is true for the rows that name one. The first
        // row checks the authored isActive, which the children's own active flags contradict.
        EXPECT_EQ(object.Call(c.call), *c.call != 0);
        EXPECT_EQ(object.Find("On")->IsActive(), c.isOn) << c.call;
        EXPECT_EQ(object.Find("Off")->IsActive(), !c.isOn) << c.call;
    }
}

TEST_F(SmallViewsTest, ALayouterWorksOnlyWhenAsked) {
    SceneObject& object = Make(R"({
        "name": "List", "transform": {"size": [100, 100]},
        "components": [{"type": "VerticalLayoutGroup"}, {"type": "UILayouter", "layoutGroup": "@List"}],
        "children": [{"transform": {"size": [100, 20]}}, {"transform": {"size": [100, 20]}}]})");
    auto& layouter = *object.Get<UILayouter>();
    const auto& last = object.Children()[1]->GetTransform();
    world.Frames(1);
    EXPECT_EQ(last.LocalPosition().y, 0);
    layouter.RebuildLayout();
    // The list reaches from 50 to -50. The first child, 20 high, takes 50 to 30 and the second 30
    // to 10, so its middle is at 20. At 40 high the first ends at 10, and the second's middle
    // falls to 0 once layouting runs again.
    EXPECT_EQ(last.LocalPosition().y, 20);
    EXPECT_FALSE(object.Get<engine::LayoutGroup>()->IsEnabled());
    object.Children()[0]->GetTransform().SetHeight(40);
    world.Frames(1);
    EXPECT_EQ(last.LocalPosition().y, 20);
    layouter.EnableAutoLayouting();
    world.Frames(1);
    EXPECT_EQ(last.LocalPosition().y, 0);
}

TEST_F(SmallViewsTest, CollectionsAreWarmedUpOneAFrame) {
    ShaderVariantCollectionsAsset asset;
    engine::FromJson(asset, R"({"collections": [{"type": "ShaderVariantCollection", "name": "Fire"}, null,
                                                {"type": "ShaderVariantCollection", "name": "Ice"}]})");
    std::string trace;
    const auto traceAfter = [&](int frames) {
        world.Frames(frames);
        for (const auto* each : asset.Collections()) trace += each && each->IsWarmedUp() ? "+" : "-";
        // The trace is handed over and emptied, so each expected text holds only what was added
        // since the last call.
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

TEST_F(SmallViewsTest, TheWarmupProfilerRanksItsCollections) {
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
    // The null entry is listed as Missing and has no time, but still takes a rank.
    EXPECT_EQ(object.Get<engine::Label>()->Text(), "Shader Warmups - 0ms\n1. Missing\n2. Fire - 0ms\n");
}

}
}
