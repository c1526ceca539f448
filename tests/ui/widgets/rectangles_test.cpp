/*
 * Checks the helpers that find the root canvas of a component and convert rectangles and points
 * between screen, world and canvas.
 */
#include "ui/widgets/rectangles.h"

#include <gmock/gmock.h>

#include "engine/ui/finger.h"

namespace quintara::ui {
namespace {

using engine::Canvas;
using engine::NewObject;
using engine::Rect;
using engine::SceneObject;
using engine::Vector2;

using RectanglesTest = engine::TouchTest;

TEST_F(RectanglesTest, RootCanvasIsTheOutermostThatIsEnabled) {
    SceneObject& middle = NewObject("middle", &canvas);
    auto& inner = middle.Add<Canvas>();
    auto& component = NewObject("widget", &middle).Add<engine::CanvasGroup>();
    auto& outer = *canvas.Get<Canvas>();
    EXPECT_EQ(GetRootCanvas(component), &outer);
    // A disabled canvas is passed over, so the next enabled one further in becomes the root. With
    // none left, the result is null.
    outer.SetEnabled(false);
    EXPECT_EQ(GetRootCanvas(component), &inner);
    inner.SetEnabled(false);
    EXPECT_EQ(GetRootCanvas(component), nullptr);
}

// A camera at (1000, 0) that shows half a unit of the world as a pixel.
TEST_F(RectanglesTest, ConvertsBetweenScreenWorldAndCanvas) {
    auto& camera = NewObject("camera").Add<engine::Camera>();
    camera.GetTransform().SetPosition({1000, 0, 0});
    camera.SetHeight(960);
    // x is 1000 + (540 - 540) / 2 and y is (100 - 960) / 2 = -430. The flag measures y from the
    // top: 1920 - 100 - 200 = 1620, and (1620 - 960) / 2 = 330.
    EXPECT_EQ(PixelToScreenRect(camera, {540, 100, 200, 200}, false), (Rect{1000, -430, 100, 100}));
    EXPECT_EQ(PixelToScreenRect(camera, {540, 100, 200, 200}, true), (Rect{1000, 330, 100, 100}));

    SceneObject& panel = AddPanel("panel", {100, 200, 300, 300});
    // The point is 50 units right of the camera and 10 above it, so it is at pixel (640, 980).
    // Less the panel's corner (100, 200), that leaves (540, 780).
    const Vector2 onPanel =
        WorldToLocalPointInRectTransform(*canvas.Get<Canvas>(), camera, panel.GetTransform(), {1050, 10, 0});
    EXPECT_FLOAT_EQ(onPanel.x, 540 + 100 - 100);
    EXPECT_FLOAT_EQ(onPanel.y, 960 + 20 - 200);
    EXPECT_EQ(GetWorldRect(panel.GetTransform()), (Rect{100 - 540, 200 - 960, 300, 300}));

    SceneObject& copy = NewObject("copy", &canvas);
    CopyProperties(panel.GetTransform(), copy.GetTransform(), true);
    EXPECT_EQ(GetWorldRect(copy.GetTransform()), GetWorldRect(panel.GetTransform()));
    ExpandToParent(copy.GetTransform());
    EXPECT_EQ(GetWorldRect(copy.GetTransform()), GetWorldRect(canvas.GetTransform()));
}

}
}
