/*
 * Checks the rectangles that layout groups, grids and size fitters give to their children. The
 * helpers build small trees and read the places back from the upper left corner, so that expected
 * values can be written as on paper. The first tests call RebuildNow on one group per case, while
 * the later ones build a nested Panel and let frames pass, to see that changes are picked up and
 * that nothing is asked when nothing changes. Words stands in for wrapping text, whose height
 * depends on the width it was given.
 */
#include <gmock/gmock.h>

#include "engine/test_world.h"
#include "engine/transform.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/layout_groups.h"

namespace quintara::engine {
namespace {

using testing::ElementsAre;

// A null parent makes a root, which is how the tests make the outermost object of a layout.
SceneObject& NewChild(SceneObject* parent, Vector2 size = {}, const std::string& name = "child") {
    SceneObject& child = NewObject(name, parent);
    child.GetTransform().SetSizeDelta(size);
    return child;
}

// The object's rectangle, relative to the upper left corner of its parent.
Rect Placed(const SceneObject& object) {
    // Both rectangles are relative to their own pivots, and y grows upwards.
    const Rect own = object.GetTransform().LocalRect(), parent = object.Parent()->GetTransform().LocalRect();
    const Vector2 place = static_cast<Vector2>(object.GetTransform().LocalPosition());
    // The upper edge of the child, place.y + own.Max().y, is taken from that of the parent to turn
    // y downwards. With a parent from -50 to 50 and a child of height 10 at 45, that is 50 - 45 -
    // 5 = 0.
    return {place.x + own.x - parent.x, parent.Max().y - place.y - own.Max().y, own.width, own.height};
}

std::vector<Rect> PlacedChildren(const SceneObject& object) {
    std::vector<Rect> places;
    for (const auto& child : object.Children()) places.push_back(Placed(*child));
    return places;
}

// Needs as much room as its text is long, wrapped at its width, and counts how often it was asked.
struct Words : Component, ILayoutElement {
    static void Describe(Description<Words>& d) { d.Base<Component>(); }
    // Answers with the minimum, preferred and flexible size, where -1 means that it has no say.
    // The height is worked out from the current width, so the widths have to be set before axis 1
    // is asked.
    LayoutSize GetLayoutSize(int axis) const override {
        ++asked;
        if (axis == 0) return {10, static_cast<float>(letters) * 10, -1};
        const int perLine = static_cast<int>(GetTransform().Size().x / 10);
        // Rounds up to whole lines of height 20: 31 letters at a width of 100 make (31 + 9) / 10 =
        // 4 lines, or 80.
        return {-1, static_cast<float>((letters + perLine - 1) / perLine) * 20, -1};
    }
    void Write(int count) {
        letters = count;
        // The layout can't see a plain field change, so it has to be told.
        MarkForRebuild(Object());
    }
    int letters = 1;
    // Mutable because the const GetLayoutSize counts its own calls.
    mutable int asked = 0;
};

TEST(LinearLayoutGroup, SharesItsRoomAmongItsChildren) {
    const TestWorld world;
    struct {
        std::function<void(HorizontalLayoutGroup&)> settings;
        std::vector<Rect> expected;  // of children that are 20 x 10 and 40 x 30, in a room of 200 x 100
    } cases[] = {
        {[](auto&) {}, {{0, 0, 20, 10}, {20, 0, 40, 30}}},
        {[](auto& group) {
             // Left, right, top and bottom. The children need 20 + 4 + 40 = 64, so they start at
             // 200 - 20 - 64 = 116, and their lower edges lie at 100 - 15 = 85.
             group.padding = {10, 20, 5, 15};
             group.spacing = 4;
             group.childAlignment = EChildAlignment::LowerRight;
         },
         {{116, 75, 20, 10}, {140, 55, 40, 30}}},
        {[](auto& group) {
             group.childAlignment = EChildAlignment::MiddleCenter;
             // The 140 left over are split evenly into slots of 90 and 110. The widths aren't
             // controlled, so each child keeps its own and is centred in its slot: (90 - 20) / 2 =
             // 35.
             group.forceExpandWidth = true;
         },
         {{35, 45, 20, 10}, {125, 35, 40, 30}}},
        {[](auto& group) { group.controlsWidth = group.controlsHeight = true; }, {{0, 0, 50, 0}, {50, 0, 100, 100}}},
        {[](auto& group) {
             group.controlsWidth = true;
             // Leaves 75 for a preferred 150, so the widths shrink to 25 and 50.
             group.padding.left = 125;  // half of what is between the minimum and the preferred size
         },
         {{125, 0, 25, 10}, {150, 0, 50, 30}}},
        {[](auto& group) { group.controlsWidth = group.forceExpandWidth = true; }, {{0, 0, 75, 10}, {75, 0, 125, 30}}},
    };
    for (const auto& c : cases) {
        SceneObject& row = NewChild(nullptr, {200, 100});
        NewChild(&row, {20, 10}).Add<LayoutElement>().preferred = {50, -1};
        auto& second = NewChild(&row, {40, 30}).Add<LayoutElement>();
        second.preferred = {100, -1};
        // Only this child is flexible in height, so with controlled heights it fills 100 while the
        // first, which asks for none, gets 0.
        second.flexible = {-1, 1};
        // This child and the next must take no room. Their size would upset every expected place
        // if they were counted.
        NewChild(&row, {500, 500}).SetActive(false);
        NewChild(&row, {500, 500}).Add<LayoutElement>().isIgnored = true;
        c.settings(row.Add<HorizontalLayoutGroup>());
        RebuildNow(row);
        auto places = PlacedChildren(row);
        // Drops the two children that take no part, whose places don't matter.
        places.resize(2);
        EXPECT_EQ(places, c.expected) << &c - cases;
    }
}

TEST(GridLayoutGroup, FillsRowsOrColumnsFromItsCorner) {
    const TestWorld world;
    struct {
        std::function<void(GridLayoutGroup&)> settings;
        std::vector<Vector2> expected;  // the corners of three cells of 10 x 10 in a room of 25 x 40
    } cases[] = {
        {[](auto&) {}, {{0, 0}, {10, 0}, {0, 10}}},
        {[](auto& group) {
             // Two cells would need 10 + 6 + 10 = 26 of the 25, so each row holds one. The third
             // ends at 42 and may stick out of the room.
             group.spacing = {6, 6};
         },
         {{0, 0}, {0, 16}, {0, 32}}},
        {[](auto& group) {
             group.constraint = EGridConstraint::FixedRowCount;
             group.constraintCount = 0;  // counts as 1
         },
         {{0, 0}, {10, 0}, {20, 0}}},
        {[](auto& group) {
             group.constraint = EGridConstraint::FixedRowCount;
             group.constraintCount = 2;
             group.startAxis = EGridAxis::Vertical;
             // The block of 20 x 20 is centred at the bottom, from 2.5 to 22.5. Filling starts in
             // its lower right cell, goes up, and then on to the column on the left.
             group.startCorner = EGridCorner::LowerRight;
             group.childAlignment = EChildAlignment::LowerCenter;
         },
         {{12.5f, 30}, {12.5f, 20}, {2.5f, 30}}},
        {[](auto& group) {
             group.childAlignment = EChildAlignment::UpperCenter;
             // The single cell of the last row is centred by itself: (25 - 10) / 2 = 7.5.
             group.alignsLastRow = true;
         },
         {{2.5f, 0}, {12.5f, 0}, {7.5f, 10}}},
    };
    for (const auto& c : cases) {
        SceneObject& object = NewChild(nullptr, {25, 40});
        for (int i = 0; i < 3; ++i) NewChild(&object);
        auto& grid = object.Add<GridLayoutGroup>();
        grid.cellSize = {10, 10};
        c.settings(grid);
        RebuildNow(object);
        std::vector<Vector2> corners;
        for (const Rect& place : PlacedChildren(object)) corners.push_back(place.Min());
        EXPECT_EQ(corners, c.expected) << &c - cases;
    }
}

TEST(GridLayoutGroup, TakesNoRoomForRowsThatItsCellsDoNotReach) {
    const TestWorld world;
    GridLayoutGroup grid;
    grid.constraint = EGridConstraint::FixedRowCount;
    grid.constraintCount = 3;
    // Four cells in at most three rows need two columns, and these are full after two rows.
    EXPECT_EQ(grid.ShapeOf(4, 1).rows, 2);  // of two cells each
}

// A panel as large as its column of a title and a row of texts that wrap.
struct Panel {
    Panel() {
        for (SceneObject* each : {&panel, &row}) {
            auto& fitter = each->Add<ContentSizeFitter>();
            fitter.verticalFit = EFitMode::Preferred;
            if (each == &panel) fitter.horizontalFit = EFitMode::Preferred;
        }
        panel.Add<VerticalLayoutGroup>().controlsWidth = true;
        panel.Get<VerticalLayoutGroup>()->forceExpandWidth = true;
        auto& texts = row.Add<HorizontalLayoutGroup>();
        texts.controlsWidth = texts.controlsHeight = true;
        // Overrides the 200 that the row's 20 letters would prefer, so the texts have to wrap.
        row.Add<LayoutElement>().preferred = {100, -1};
        words.letters = 20;
    }

    SceneObject& panel = NewChild(nullptr, {}, "panel");
    SceneObject& title = NewChild(&panel, {0, 50}, "title");
    SceneObject& row = NewChild(&panel, {}, "row");
    Words& words = NewChild(&row).Add<Words>();
};

TEST(Layout, IsRightOnReturnThroughAllLevels) {
    const TestWorld world;
    Panel p;
    RebuildNow(p.panel);
    // The height is 50 for the title and 40 for two lines of ten letters. The fitters need the
    // widths of the inner levels before these heights can be right.
    EXPECT_EQ(p.panel.GetTransform().Size(), (Vector2{100, 90}));
    EXPECT_EQ(Placed(p.row), (Rect{0, 50, 100, 40}));
    EXPECT_EQ(Placed(p.words.Object()), (Rect{0, 0, 100, 40}));
}

TEST(Layout, FollowsEveryChangeInTheSameFrameAndRestsOtherwise) {
    TestWorld world;
    Panel p;
    world.Frames(1);
    EXPECT_EQ(p.panel.GetTransform().Size().y, 90);
    SceneObject* added = nullptr;
    // The cases build on each other, so their order matters. After the third, for example, there
    // are 10 + 5 + 80 = 95. A width of 310 then puts all 31 letters on one line, which makes 10 +
    // 5 + 20 = 35.
    struct {
        const char* what;
        std::function<void()> change;
        float height;
    } cases[] = {
        {"the answer of an element", [&] { p.words.Write(31); }, 130},
        {"the size of a child", [&] { p.title.GetTransform().SetHeight(10); }, 90},
        {"a setting of a group", [&] { p.panel.Get<VerticalLayoutGroup>()->spacing = 5; }, 95},
        {"a setting of an element", [&] { p.row.Get<LayoutElement>()->preferred.x = 310; }, 35},
        {"a new child",
         [&] {
             added = &NewChild(&p.panel, {0, 100});
         },
         140},
        {"an inactive child", [&] { p.title.SetActive(false); }, 125},
        {"a child that ends", [&] { Destroy(added); }, 20},
        {"a disabled fitter",
         [&] {
             // Without the fitter the height stays at 20, though ten lines would need 200.
             p.panel.Get<ContentSizeFitter>()->SetEnabled(false);
             p.words.Write(310);
         },
         20},
    };
    for (const auto& c : cases) {
        p.words.asked = 0;
        world.Frames(10);
        // Ten idle frames must not ask the element even once, which shows that a settled layout
        // costs no measuring.
        EXPECT_EQ(p.words.asked, 0) << "before " << c.what;
        c.change();
        world.Frames(1);
        EXPECT_EQ(p.panel.GetTransform().Size().y, c.height) << c.what;
    }
}

TEST(Layout, ABrokenPartStopsNoOther) {
    struct Broken : Component, ILayoutController {
        // The error must neither leave the frame nor keep the rest of the panel from being laid
        // out.
        void OnLayout(int) override { throw Error("broken"); }
    };
    TestWorld world;
    Panel p;
    p.panel.Add<Broken>();
    world.Frames(1);
    EXPECT_EQ(Placed(p.words.Object()), (Rect{0, 0, 100, 40}));
}

}
}
