/*
 * Checks that RectTransformLink moves its object to the one that carries the tag named in its
 * LinkTag field.
 */
#include "ui/widgets/rect_transform_link.h"

#include <gmock/gmock.h>

#include "engine/ui/finger.h"
#include "toolbox/layout/test_list.h"

namespace quintara::ui {
namespace {

using engine::NewObject;
using engine::SceneObject;
using toolbox::Author;

using RectTransformLinkTest = engine::TouchTest;

TEST_F(RectTransformLinkTest, GoesToTheObjectWithItsTag) {
    engine::Classes::Register<RectTransformLink>();
    AddPanel("place", {300, 400, 10, 10}).tag = "card place";
    SceneObject& card = NewObject("card");
    Author(card.Add<RectTransformLink>(), "LinkTag", std::string("card place"));
    world.Frames(1);
    // The world's origin is the centre of the 1080x1920 canvas, so (300, 400) becomes (-240,
    // -560).
    EXPECT_EQ(card.GetTransform().Position(), (engine::Vector3{300 - 540, 400 - 960, 0}));
}

}
}
