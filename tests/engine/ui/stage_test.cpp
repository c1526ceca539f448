#include "engine/ui/stage.h"

#include <gtest/gtest.h>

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
        The<Screen>().SetSize({108, 192});  // a tenth of the reference
        The<Stage>().SetPainter(&painter);
        canvas = &NewObject("canvas").Add<Canvas>();
    }

    // An area of one colour, measured from the middle of its parent.
    static SceneObject& AddArea(SceneObject& parent, Rect area, Color color) {
        SceneObject& object = NewObject("area", &parent);
        object.GetTransform().SetSizeDelta(area.Size());
        object.GetTransform().SetAnchoredPosition(area.Center());
        object.Add<Image>().SetColor(color);
        return object;
    }
    SceneObject& Root() const { return canvas->Object(); }

    Color Middle() {
        world.Frames(1);
        const Pixel pixel = painter.Pixels().At(54, 96);
        return {pixel.r / 255.0f, pixel.g / 255.0f, pixel.b / 255.0f, 1};
    }
    std::vector<SceneObject*> TouchedInTheMiddle() {
        std::vector<SceneObject*> touched;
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

    last.SetSiblingIndex(0);
    EXPECT_EQ(Middle(), red);

    Canvas& inner = last.Add<Canvas>();
    inner.SetSorting({ESortingLayer::Popup, -5});
    EXPECT_EQ(Middle(), red) << "without its own sorting it stays in its place";
    inner.SetOwnSorting(true);
    EXPECT_EQ(Middle(), green);
    first.Add<Canvas>().SetOwnSorting(true);
    first.Get<Canvas>()->SetSorting({ESortingLayer::Popup, 7});
    EXPECT_EQ(Middle(), red);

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
    EXPECT_NEAR(Middle().r, 0.25f, 0.01f);
    EXPECT_EQ(TouchedInTheMiddle().size(), 1u);
    innerGroup.SetInteractable(false);
    EXPECT_TRUE(IsInteractable(outer));
    EXPECT_FALSE(IsInteractable(inner.Children()[0].operator*()));
    EXPECT_EQ(TouchedInTheMiddle().size(), 1u);
    group.SetBlocksTouches(false);
    EXPECT_TRUE(TouchedInTheMiddle().empty());
}

TEST_F(StageTest, MasksHideWhatIsOutsideOfThem) {
    SceneObject& outer = AddArea(Root(), {0, 0, 400, 400}, {0, 0, 0, 0});
    SceneObject& inner = AddArea(outer, {-200, -200, 200, 400}, {0, 0, 0, 0});  // the left half
    AddArea(inner, {-1000, -1000, 2000, 2000}, red);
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
        const auto touched = The<Stage>().HitTest({c.x + 0.5f, c.y + 0.5f});
        EXPECT_EQ(!touched.empty() && touched[0]->GetColor() == red, c.isVisible) << c.x << "," << c.y;
    }
}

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
        EXPECT_EQ(The<Stage>().HasDrawn(), std::string_view(what) != "nothing") << what;
    }
}

TEST_F(StageTest, CanvasesFillScreensOfAllShapes) {
    struct {
        Vector2 screen, canvas;
    } cases[] = {
        {{1080, 1920}, {1080, 1920}},
        {{720, 1600}, {1080, 2400}},   // taller
        {{1600, 1200}, {2560, 1920}},  // wider
    };
    auto& corner = NewObject("corner", &Root()).GetTransform();
    corner.SetAnchors({1, 1}, {1, 1});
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
    camera.SetHeight(19.2f);  // a hundred times closer
    SceneObject& stone = NewObject("stone");
    stone.GetTransform().SetPosition({101, 50});
    EXPECT_NEAR(ViewOf(stone).ToScreen({101, 50}).x, 640, 0.01f);
    EXPECT_NEAR(ScreenToLocal(stone.GetTransform(), {540, 960}).x, -1, 0.001f);
    EXPECT_EQ(ViewOf(Root()).ToScreen({}), (Vector2{540, 960})) << "a canvas without a camera stands still";

    canvas->SetCamera(&camera);
    EXPECT_EQ(canvas->GetTransform().Size(), (Vector2{1080, 1920}));
    EXPECT_NEAR(canvas->GetTransform().LossyScale().x, 0.01f, 1e-6f);
    camera.GetTransform().SetPosition({200, 50});
    world.Frames(1);
    EXPECT_NEAR(canvas->GetTransform().Position().x, 200, 0.001f);
}

}
}
