/*
 * Checks what the stage draws and which graphics it finds under a point, by reading back pixels
 * and by hit tests. The fixture installs a painter that keeps its pixels in memory and makes a
 * root canvas, and the tests hang areas of plain colour into it. Middle() lets a frame pass before
 * it reads a pixel, while TouchedInTheMiddle() asks about the present state without one. Later
 * tests cover which frames are drawn at all, whether partial drawing matches full drawing, and how
 * canvases and cameras map to the screen.
 */
#include "engine/ui/stage.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/draw/painter.h"
#include "engine/test_world.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/world_graphics.h"

namespace quintara::engine {
namespace {

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

class StageTest : public testing::Test {
protected:
    StageTest() {
        // A canvas unit is a tenth of a pixel, so an area of 100 x 100 in the middle covers 10 x
        // 10 pixels around (54, 96).
        The<Screen>().SetSize({108, 192});  // a tenth of the reference
        The<Stage>().SetPainter(&painter);
        canvas = &NewObject("canvas").Add<Canvas>();
    }

    // An area of one colour, measured from the middle of its parent.
    static SceneObject& AddArea(SceneObject& parent, Rect area, Color color) {
        SceneObject& object = NewObject("area", &parent);
        object.GetTransform().SetSizeDelta(area.Size());
        // The position is that of the pivot, which lies in the middle of a new object, hence the
        // centre and not the corner.
        object.GetTransform().SetAnchoredPosition(area.Center());
        object.Add<Image>().SetColor(color);
        return object;
    }
    SceneObject& Root() const { return canvas->Object(); }

    Color Middle() {
        world.Frames(1);
        const Pixel pixel = painter.Pixels().At(54, 96);
        // The alpha is set to 1 so that the result can be compared with the opaque colours above.
        return {pixel.r / 255.0f, pixel.g / 255.0f, pixel.b / 255.0f, 1};
    }
    std::vector<SceneObject*> TouchedInTheMiddle() {
        std::vector<SceneObject*> touched;
        // The list starts with the frontmost graphic, and the tests rely on that order.
        for (Graphic* graphic : The<Stage>().HitTest({54, 96})) touched.push_back(&graphic->Object());
        return touched;
    }

    TestWorld world;
    Painter painter;
    Canvas* canvas;
};

TEST_F(StageTest, LayersThenOrderThenHierarchyDecideWhoIsInFront) {
    SceneObject& first = NewObject("first", &Root());
    SceneObject& last = NewObject("last", &Root());
    SceneObject& redArea = AddArea(first, {-50, -50, 100, 100}, red);
    SceneObject& greenArea = AddArea(last, {-50, -50, 100, 100}, green);
    EXPECT_EQ(Middle(), green);
    EXPECT_EQ(TouchedInTheMiddle(), (std::vector{&greenArea, &redArea}));

    // Later siblings lie in front, so the first place puts green behind red.
    last.SetSiblingIndex(0);
    EXPECT_EQ(Middle(), red);

    Canvas& inner = last.Add<Canvas>();
    inner.SetSorting({ESortingLayer::Popup, -5});
    EXPECT_EQ(Middle(), red) << "without its own sorting it stays in its place";
    inner.SetOwnSorting(true);
    // The layer counts before the order: Popup with -5 still beats the layer of the root canvas.
    EXPECT_EQ(Middle(), green);
    first.Add<Canvas>().SetOwnSorting(true);
    first.Get<Canvas>()->SetSorting({ESortingLayer::Popup, 7});
    EXPECT_EQ(Middle(), red);

    // A disabled canvas hides all that is in it and doesn't hand it back to the outer one.
    // Otherwise red would show again once last is destroyed.
    first.Get<Canvas>()->SetEnabled(false);
    EXPECT_EQ(Middle(), green);
    Destroy(&last);
    EXPECT_TRUE(TouchedInTheMiddle().empty()) << "gone at once";
    EXPECT_EQ(Middle(), (Color{0, 0, 0, 1}));
}

TEST_F(StageTest, WorldGraphicsSortWithCanvasesWhereverTheyStand) {
    SceneObject& area = AddArea(Root(), {-50, -50, 100, 100}, red);
    canvas->SetSorting({ESortingLayer::UI, 10});
    auto& sprite = NewObject("sprite").Add<SpriteRenderer>();
    sprite.SetSprite(Sprite(std::make_shared<Picture>(Bitmap(10, 10, {0, 255, 0, 255}))));
    sprite.SetDrawSize({100, 100});
    EXPECT_EQ(Middle(), red);
    sprite.SetSorting({ESortingLayer::UI, 11});
    EXPECT_EQ(Middle(), green);
    // As a child of the red area the sprite still sorts by its own order, 11 against the canvas's
    // 10. With 9 it falls behind its own parent.
    sprite.Object().SetParent(&area);
    EXPECT_EQ(Middle(), green);
    sprite.SetSorting({ESortingLayer::UI, 9});
    EXPECT_EQ(Middle(), red);
}

TEST_F(StageTest, GroupsMultiply) {
    SceneObject& outer = NewObject("outer", &Root());
    SceneObject& inner = NewObject("inner", &outer);
    AddArea(inner, {-50, -50, 100, 100}, {1, 1, 1, 1});
    auto& group = outer.Add<CanvasGroup>();
    auto& innerGroup = inner.Add<CanvasGroup>();
    group.SetAlpha(0.5f);
    innerGroup.SetAlpha(0.5f);
    // White at 0.5 * 0.5 over black gives 0.25. The tolerance is for the 8 bits of a channel.
    EXPECT_NEAR(Middle().r, 0.25f, 0.01f);
    EXPECT_EQ(TouchedInTheMiddle().size(), 1u);
    // Acts on the inner group and what is below it. The area is still hit, so it keeps touches
    // from whatever lies behind.
    innerGroup.SetInteractable(false);
    EXPECT_TRUE(IsInteractable(outer));
    EXPECT_FALSE(IsInteractable(inner.Children()[0].operator*()));
    EXPECT_EQ(TouchedInTheMiddle().size(), 1u);
    // Set on the outer group, this also reaches the area two levels below.
    group.SetBlocksTouches(false);
    EXPECT_TRUE(TouchedInTheMiddle().empty());
}

TEST_F(StageTest, MasksHideWhatIsOutsideOfThem) {
    // In pixels this spans 54 to 94 in x and 96 to 136 in y. Both masks are transparent, so any
    // red that is found comes from the large area.
    SceneObject& outer = AddArea(Root(), {0, 0, 400, 400}, {0, 0, 0, 0});
    SceneObject& inner = AddArea(outer, {-200, -200, 200, 400}, {0, 0, 0, 0});  // the left half
    AddArea(inner, {-1000, -1000, 2000, 2000}, red);
    // A radius of 20 pixels makes the outer mask a circle around (74, 116). The last point is 17.5
    // away from that in both directions, about 24.7 in all, and so outside.
    outer.Add<Mask>().SetCornerRadius(200);
    inner.Add<Mask>();
    world.Frames(1);
    struct {
        int x, y;
        bool isVisible;
    } cases[] = {
        {54 + 10, 96 + 20, true},   // in the left half
        {54 + 30, 96 + 20, false},  // in the right one
        {54 - 2, 96 + 20, false},   // beyond the edge
        {54 + 2, 96 + 2, false},    // in the round corner
    };
    for (const auto& c : cases) {
        EXPECT_EQ(painter.Pixels().At(c.x, c.y).r > 0, c.isVisible) << c.x << "," << c.y;
        // Asks at the middle of the pixel. The transparent areas may be hit as well, so only a red
        // graphic in front counts.
        const auto touched = The<Stage>().HitTest({c.x + 0.5f, c.y + 0.5f});
        EXPECT_EQ(!touched.empty() && touched[0]->GetColor() == red, c.isVisible) << c.x << "," << c.y;
    }
}

TEST_F(StageTest, WhatIsScaledToNothingTakesNoTouches) {
    SceneObject& outer = NewObject("outer", &Root());
    AddArea(outer, {-50, -50, 100, 100}, red);
    // One axis at zero is enough to leave no surface. At 0.1 the area is a single pixel wide and
    // can still be hit.
    const std::pair<Vector3, std::size_t> cases[] = {
        {{0, 0, 0}, 0}, {{0, 1, 1}, 0}, {{1, 0, 1}, 0}, {{0.1f, 0.1f, 0.1f}, 1}};
    for (const auto& [scale, touched] : cases) {
        outer.GetTransform().SetLocalScale(scale);
        EXPECT_EQ(TouchedInTheMiddle().size(), touched) << scale.x << ", " << scale.y;
    }
}

// Each change has to cause a drawing in the very next frame, and three quiet frames before it must
// end without one. The case "nothing" shows that the check can also fail to find a drawing.
TEST_F(StageTest, OnlyAScreenThatHasChangedIsDrawn) {
    SceneObject& area = AddArea(Root(), {-50, -50, 100, 100}, red);
    auto& label = NewObject("label", &Root()).Add<Label>();
    label.SetText("1");
    world.Frames(2);  // a new text is put on whole pixels when it has come to rest
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"nothing", [] {}},
        {"place",
         [&] {
             area.GetTransform().SetAnchoredPosition({5, 0});
         }},
        {"colour", [&] { area.Get<Image>()->SetColor(blue); }},
        {"text", [&] { label.SetText("2"); }},
        {"screen",
         [] {
             The<Screen>().SetSize({54, 96});
         }},
        {"enabled", [&] { area.Get<Image>()->SetEnabled(false); }},
        {"scene", [&] { Destroy(&label.Object()); }},
    };
    for (const auto& [what, change] : changes) {
        world.Frames(3);
        EXPECT_FALSE(The<Stage>().HasDrawn()) << "before " << what;
        change();
        world.Frames(1);
        // Compares as a string_view, since two const char* would compare their addresses.
        EXPECT_EQ(The<Stage>().HasDrawn(), std::string_view(what) != "nothing") << what;
    }
}

// A painter that draws into memory draws only the tiles that have changed. Another one, which has not seen the frames
// before, draws all of them.
TEST_F(StageTest, FramesDrawnInPartsLookLikeWholeOnes) {
    // The canvas is scaled by 500 / 1920, so most edges fall between pixels, where partial and
    // full drawing could easily differ.
    The<Screen>().SetSize({300, 500});
    Bitmap pixels(64, 64);
    for (int i = 0; i < 64 * 64; ++i) {
        const auto alpha = static_cast<std::uint8_t>(i % 200 + 55);
        // Red is kept below alpha by the remainder: for i = 200, alpha is 55 and red 1400 % 55 =
        // 25. The index runs on beyond the first row, which relies on the rows following each
        // other without gaps.
        pixels.Row(0)[i] = {static_cast<std::uint8_t>(i * 7 % alpha), static_cast<std::uint8_t>(i / 64), 0, alpha};
    }
    const auto picture = std::make_shared<Picture>(pixels);

    SceneObject& backdrop = AddArea(Root(), {-540, -900, 1080, 1800}, {1, 0.8f, 0.6f, 1});
    backdrop.Get<Image>()->SetSprite(Sprite(picture));
    SceneObject& list = AddArea(Root(), {-500, -800, 500, 900}, blue);
    list.Add<Mask>().SetCornerRadius(90);
    SceneObject& rows = NewObject("rows", &list);
    for (int i = 0; i < 20; ++i) {
        SceneObject& row = AddArea(rows, {-230, 500.0f - 130 * i, 460, 120}, {0.1f, 0.4f, 0.3f, 0.7f});
        NewObject("text", &row).Add<Label>().SetText("Row " + std::to_string(i));
    }
    SceneObject& wheel = AddArea(Root(), {100, 100, 300, 200}, {1, 1, 1, 0.8f});
    wheel.Get<Image>()->SetSprite(Sprite(picture));
    auto& group = AddArea(Root(), {50, -700, 400, 300}, red).Add<CanvasGroup>();
    SceneObject& lamp = AddArea(Root(), {-300, 500, 90, 90}, green);
    auto& score = NewObject("score", &Root()).Add<Label>();

    // Every frame mixes movement, rotation, fading and switching on and off. Single frames also
    // remove, reorder or unmask something, so that areas which were covered have to be drawn anew.
    for (int frame = 0; frame < 60; ++frame) {
        const auto step = static_cast<float>(frame);
        rows.GetTransform().SetAnchoredPosition({0, step * 17});
        wheel.GetTransform().SetAnchoredPosition({step * 5, 300 - step * 9});
        wheel.GetTransform().SetLocalRotation(Quaternion::AboutAxis({0, 0, 1}, step * 4));
        group.SetAlpha(std::abs(std::sin(step / 5)));
        lamp.SetActive(frame % 7 < 3);
        if (frame % 10 == 5) score.SetText(std::to_string(frame));
        if (frame == 20) Destroy(&backdrop);
        if (frame == 30) list.SetSiblingIndex(5);
        if (frame == 40) list.Get<Mask>()->SetEnabled(false);
        world.Frames(1);

        Painter whole;
        // The lasting painter comes second so that the stage keeps it for the next frame. The
        // other one ends with this round of the loop and must not stay set.
        for (Painter* each : {&whole, &painter}) {
            The<Stage>().SetPainter(each);
            The<Stage>().Draw();
        }
        const std::span drawn(painter.Pixels().Row(0), 300 * 500), expected(whole.Pixels().Row(0), 300 * 500);
        // Without a difference, mismatch returns the end, so the index equals the number of
        // pixels.
        const auto firstDifference = std::ranges::mismatch(drawn, expected).in1 - drawn.begin();
        ASSERT_EQ(firstDifference, 300 * 500) << "in frame " << frame;
    }
}

TEST_F(StageTest, CanvasesFillScreensOfAllShapes) {
    // The smaller of the two scales counts, and the other side grows. For 720 x 1600 the scale is
    // 720 / 1080 = 2 / 3, and the height becomes 1600 / (2 / 3) = 2400.
    struct {
        Vector2 screen, canvas;
    } cases[] = {
        {{1080, 1920}, {1080, 1920}},
        {{720, 1600}, {1080, 2400}},   // taller
        {{1600, 1200}, {2560, 1920}},  // wider
    };
    auto& corner = NewObject("corner", &Root()).GetTransform();
    corner.SetAnchors({1, 1}, {1, 1});
    // The scale of the object itself must not shift where its position lands on the screen.
    corner.SetLocalScale({2, 2, 1});
    for (const auto& c : cases) {
        The<Screen>().SetSize(c.screen);
        world.Frames(1);
        EXPECT_EQ(canvas->GetTransform().Size(), c.canvas);
        EXPECT_EQ(ViewOf(corner.Object()).ToScreen(corner.Position()), c.screen);
        EXPECT_EQ(ViewOf(corner.Object()).ToViewport(corner.Position()), (Vector2{1, 1}));
    }
}

TEST_F(StageTest, CamerasShowTheirPartOfTheWorld) {
    The<Screen>().SetSize({1080, 1920});
    auto& camera = NewObject("camera").Add<Camera>();
    camera.GetTransform().SetPosition({100, 50});
    // 1920 pixels for 19.2 units are 100 pixels per unit. The stone stands one unit right of the
    // camera, so it appears at 540 + 100 = 640.
    camera.SetHeight(19.2f);  // a hundred times closer
    SceneObject& stone = NewObject("stone");
    stone.GetTransform().SetPosition({101, 50});
    EXPECT_NEAR(ViewOf(stone).ToScreen({101, 50}).x, 640, 0.01f);
    EXPECT_NEAR(ScreenToLocal(stone.GetTransform(), {540, 960}).x, -1, 0.001f);
    EXPECT_EQ(ViewOf(Root()).ToScreen({}), (Vector2{540, 960})) << "a canvas without a camera stands still";

    canvas->SetCamera(&camera);
    EXPECT_EQ(canvas->GetTransform().Size(), (Vector2{1080, 1920}));
    // The canvas keeps its size in units and is scaled by 19.2 / 1920 to fill the camera's view.
    EXPECT_NEAR(canvas->GetTransform().LossyScale().x, 0.01f, 1e-6f);
    camera.GetTransform().SetPosition({200, 50});
    // The canvas follows its camera when a frame passes.
    world.Frames(1);
    EXPECT_NEAR(canvas->GetTransform().Position().x, 200, 0.001f);
}

}
}
