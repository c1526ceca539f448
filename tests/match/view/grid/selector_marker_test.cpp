/*
 * Builds a marker with one child ring and checks that the helper on the parent passes its colour,
 * scale and turning on to the child.
 */
#include "match/view/grid/selector_marker.h"

#include <gtest/gtest.h>

#include "engine/scene_object.h"
#include "engine/test_world.h"
#include "engine/transform.h"
#include "engine/ui/image.h"

namespace quintara::match {

TEST(SelectorMarker, GivesItsPartsOneLook) {
    TestWorld world;
    auto& marker = engine::NewObject("Marker");
    auto& ring = engine::NewObject("Quad2", &marker);
    const auto& image = ring.Add<engine::Image>();
    auto& turning = ring.Add<SelectorBase>();
    turning.isProjector = true;
    turning.baseScale = {2, 1, 1};
    auto& helper = marker.Add<SelectorHelper>();
    helper.degreesPerSecond = 90;
    helper.scale = 3;
    helper.color = {1, 0, 0, 1};
    world.Frames(2);
    EXPECT_EQ(image.GetColor(), helper.color);
    // The helper's scale multiplies the ring's baseScale on each axis: 3 * {2, 1, 1} gives {6, 3,
    // 3}.
    EXPECT_EQ(ring.GetTransform().LocalScale(), (engine::Vector3{6, 3, 3}));
    EXPECT_NE(ring.GetTransform().LocalRotation(), engine::Quaternion());

    // A colour changed later must arrive too, within a single frame.
    helper.color = {0, 1, 0, 1};
    world.Frames(1);
    EXPECT_EQ(image.GetColor(), helper.color);
}

}
