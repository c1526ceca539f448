/*
 * Checks two ways of changing many sprite renderers from one place. A sprite group copies its
 * animated fields to the renderers below it when they change or an update is forced, while the
 * helper writes a sorting layer, and an order if given, through a hierarchy once.
 */
#include "toolbox/views/sprite_renderers.h"
#include "engine/animation/animated_property.h"
#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

using engine::Color;
using engine::SceneObject;
using engine::SpriteRenderer;

using SpriteRenderersTest = ViewTest;

TEST_F(SpriteRenderersTest, ASpriteGroupFollowsItsAnimatedFields) {
    SceneObject& object = Make(R"({
        "components": [{"type": "SpriteGroup", "color": [1, 0, 0, 1]}],
        "children": [{"name": "Hidden", "active": false, "components": [{"type": "SpriteRenderer"}]}]})");
    auto& sprite = *object.GetBelow<SpriteRenderer>();
    EXPECT_EQ(sprite.GetColor(), (Color{1, 0, 0}));
    sprite.SetColor({0, 1, 0});
    world.Frames(1);
    EXPECT_EQ(sprite.GetColor(), (Color{0, 1, 0})) << "nothing has changed";
    // The animation path names component, field and part, so only alpha changes and red stays. The
    // group writes the whole colour, which also replaces the green set by hand.
    engine::AnimatedProperty(object, "SpriteGroup.color.a").Set({0.5f});
    engine::AnimatedProperty(object, "SpriteGroup.rendererEnabled").Set({0});
    world.Frames(1);
    EXPECT_EQ(sprite.GetColor(), (Color{1, 0, 0, 0.5f}));
    EXPECT_FALSE(sprite.IsEnabled());
    engine::AnimatedProperty(object, "SpriteGroup.forceUpdate").Set({1});
    sprite.SetColor({0, 1, 0});
    world.Frames(1);
    EXPECT_EQ(sprite.GetColor(), (Color{1, 0, 0, 0.5f}));
}

TEST_F(SpriteRenderersTest, SortingLayersAreSetForWholeHierarchies) {
    SceneObject& object = Make(R"({
        "components": [{"type": "SpriteRenderer", "sorting": {"order": 3}}],
        "children": [{"active": false, "components": [{"type": "SpriteRenderer"}]}]})");
    // The list includes the inactive child and starts with the root's own renderer, so index 0 is
    // the parent and 1 the child.
    const auto sprites = object.GetAllBelow<SpriteRenderer>();
    const auto expect = [&](engine::Sorting first, engine::Sorting second) {
        EXPECT_EQ(sprites[0]->GetSorting(), first);
        EXPECT_EQ(sprites[1]->GetSorting(), second);
    };
    using engine::ESortingLayer;
    SpriteRendererHelper::SetSortingLayerInHierarchy(object, "Tutorial", false);
    expect({ESortingLayer::Tutorial, 3}, {});
    SpriteRendererHelper::SetSortingLayerInHierarchy(object, "Popup", 7, true);
    expect({ESortingLayer::Popup, 7}, {ESortingLayer::Popup, 7});
}

}
}
