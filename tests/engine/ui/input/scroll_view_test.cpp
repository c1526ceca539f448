/*
 * Drives a scroll view with a simulated finger, the wheel and direct calls, and checks where its
 * content comes to lie. The fixture builds view and content, and the tests read the result as
 * Place(), the content's anchored y, or as Position(), which runs from 1 at the top to 0 at the
 * bottom. The 1000 units of travel tie the two, so a place of 400 + d is a position of 1 - d /
 * 1000. Glides and timed scrolls need frames to pass before their end can be checked.
 */
#include "engine/ui/input/scroll_view.h"

#include "engine/ui/finger.h"
#include "engine/ui/input/page_scroller.h"
#include "engine/ui/layout/layout_groups.h"

namespace quintara::engine {
namespace {

// A view of 400 x 400 over a content of 400 x 1400, which hangs from its top.
class ScrollViewTest : public TouchTest {
protected:
    ScrollViewTest() {
        object.Add<Mask>();
        view.SetContent(content.GetTransform());
        view.SetScrollable(false, true);
        content.GetTransform().SetPivot({0, 1});
        content.GetTransform().SetAnchoredPosition({0, 400});
        view.OnValueChanged.Add([this](Vector2 position) { told.push_back(position.y); });
        // The first frame may already report a position, so told is emptied after it and holds
        // just what a test causes.
        world.Frames(1);
        told.clear();
    }
    float Position() const { return view.NormalizedPosition().y; }
    float Place() const { return content.GetTransform().AnchoredPosition().y; }

    // Must be declared before view and content, whose initialisers use it.
    SceneObject& object = AddPanel("view", {100, 100, 400, 400});
    ScrollView& view = object.Add<ScrollView>();
    SceneObject& content = AddEmpty("content", {0, 0, 400, 1400}, &object);
    std::vector<float> told;
};

TEST_F(ScrollViewTest, FollowsTheFingerThenComesToRest) {
    EXPECT_EQ(Position(), 1);
    finger.Down({300, 200});
    finger.Move({300, 250});
    finger.Move({300, 350});
    // The first move only starts the drag, so the content follows from 250 to 350: 400 + 100 =
    // 500.
    EXPECT_FLOAT_EQ(Place(), 500);
    EXPECT_FLOAT_EQ(told.back(), 0.9f);
    finger.Up();
    EXPECT_GT(view.Velocity().y, 100);
    world.Frames(300);
    EXPECT_GT(Place(), 510);
    EXPECT_EQ(view.Velocity(), Vector2());
    told.clear();
    world.Frames(5);
    EXPECT_TRUE(told.empty());
}

TEST_F(ScrollViewTest, AFingerGoesOnFromWhereTheContentWasShifted) {
    finger.Down({300, 200});
    finger.Move({300, 300});
    world.Frames(60);  // it holds still
    // The drag must go on from 400 + 150 = 550. If it kept its old start, the next move would
    // throw the content back to 400.
    view.ShiftContent({0, 150});
    finger.Move({300, 300});
    EXPECT_FLOAT_EQ(Place(), 550);
    EXPECT_NEAR(view.Velocity().y, 0, 0.1f);
    finger.Move({300, 310});
    EXPECT_FLOAT_EQ(Place(), 560);
}

// The finger pulls the top edge 200 below its end. Unrestricted follows in full to 400 - 200,
// Elastic gives way by only 86.275 and springs back, Clamped doesn't move.
TEST_F(ScrollViewTest, EndsAreElasticClampedOrOpen) {
    struct {
        EScrollMovement movement;
        float pulled, rested;
    } cases[] = {
        {EScrollMovement::Unrestricted, 200, 200},
        {EScrollMovement::Elastic, 313.725f, 400},
        {EScrollMovement::Clamped, 400, 400},
    };
    for (const auto& c : cases) {
        view.SetMovement(c.movement);
        view.SetNormalizedPosition({0, 1});
        finger.Down({300, 450});
        finger.Move({300, 400});
        finger.Move({300, 200});
        EXPECT_NEAR(Place(), c.pulled, 0.01f);
        world.Frames(100);  // it holds still
        finger.Up();
        world.Frames(200);
        EXPECT_NEAR(Place(), c.rested, 0.01f);
    }
}

TEST_F(ScrollViewTest, AContentSmallerThanTheViewRestsOnTheSideOfItsPivot) {
    content.GetTransform().SetSizeDelta({400, 100});
    view.SetNormalizedPosition({0, 0});
    EXPECT_EQ(Place(), 400);
    EXPECT_EQ(Position(), 1);
    finger.Drag({300, 200}, {300, 450}, 3);
    world.Frames(100);
    EXPECT_NEAR(Place(), 400, 0.01f);
}

TEST_F(ScrollViewTest, ScrollsToAPositionOrAnObject) {
    SceneObject& cell = AddPanel("cell", {0, 1400 - 600, 400, 100}, &content);
    // The middle of the cell is 850 above the content's bottom, and centring it puts the view's
    // bottom at 850 - 200 = 650 of 1000.
    EXPECT_FLOAT_EQ(view.PositionOf(cell.GetTransform()).y, 0.65f);
    // Centring the bottom corner would need -200, so the answer stops at 0.
    EXPECT_FLOAT_EQ(view.PositionOf(content.GetTransform().WorldCorners()[0]).y, 0);
    std::string done;
    // Without a duration the callback runs before ScrollTo returns.
    view.ScrollTo({0, 0.5f}, 0, Ease::Linear, [&] { done += "now "; });
    EXPECT_EQ(done, "now ");
    EXPECT_FLOAT_EQ(Position(), 0.5f);
    view.ScrollTo(view.PositionOf(cell.GetTransform()), 0.3f, Ease::Linear, [&] { done += "later "; });
    finger.Drag({300, 200}, {300, 300}, 3);  // the player doesn't hold it up
    EXPECT_EQ(done, "now ");
    world.Frames(30);
    EXPECT_EQ(done, "now later ");
    EXPECT_FLOAT_EQ(Position(), 0.65f);
    EXPECT_EQ(Finger::MiddleOf(cell), Finger::MiddleOf(object));
    view.ScrollTo({0, 0}, 0.3f, Ease::Linear, [&] { done += "never "; });
    world.Frames(3);
    view.Stop();
    world.Frames(30);
    EXPECT_EQ(done, "now later ");
}

TEST_F(ScrollViewTest, FindsAnObjectThatItsLayoutHasNotPlacedYet) {
    content.Add<VerticalLayoutGroup>();
    for (const char* name : {"first", "second", "last"}) AddPanel(name, {0, 0, 400, 400}, &content);
    // No frame has passed, so PositionOf itself has to see to the layout. The last middle is then
    // 1000 below the top: (1400 - 1000 - 200) / 1000 = 0.2.
    EXPECT_FLOAT_EQ(view.PositionOf(content.Children().back()->GetTransform()).y, 0.2f);
}

TEST_F(ScrollViewTest, MovesOnlyInTheDirectionsThatItScrolls) {
    content.GetTransform().SetAnchoredPosition({30, 600});  // an offset in x, which must not change
    The<Input>().Add(WheelEvent{{300, 300}, {0, 1}});
    world.Frames(1);
    EXPECT_EQ(content.GetTransform().AnchoredPosition(), (Vector2{30, 480}));
    finger.Down({300, 300});
    finger.Move({400, 400});
    finger.Move({500, 410});
    EXPECT_EQ(content.GetTransform().AnchoredPosition(), (Vector2{30, 490}));
    view.SetScrollable(false, false);
    finger.Up();
    world.Frames(10);
    EXPECT_EQ(content.GetTransform().AnchoredPosition(), (Vector2{30, 490}));
}

TEST_F(ScrollViewTest, AListenerMayLimitThePosition) {
    view.OnValueChanged.Add([&](Vector2 position) {
        // The comparison is strict, so the nested call with 0.8 doesn't set the position again.
        if (position.y < 0.8f) view.SetNormalizedPosition({0, 0.8f});
    });
    view.SetNormalizedPosition({0, 0.2f});
    world.Frames(2);
    EXPECT_FLOAT_EQ(Position(), 0.8f);
    EXPECT_FLOAT_EQ(told.back(), 0.8f);
}

TEST_F(ScrollViewTest, PagesSnap) {
    view.SetScrollable(true, false);
    auto& pages = object.Add<PageScroller>();
    for (const char* name : {"a", "b", "c"}) AddPanel(name, {}, &content);
    world.Frames(1);
    std::vector<int> rested;
    pages.OnSelectionChangeEnd.Add([&](int page) { rested.push_back(page); });
    const auto place = [&] { return content.GetTransform().AnchoredPosition().x; };
    const auto drag = [&](float way, int frames) {
        finger.Drag({300, 200}, {300 + way, 200}, frames);
        world.Frames(60);
    };
    drag(-250, 30);  // more than half a page
    EXPECT_FLOAT_EQ(place(), -400);
    drag(-100, 2);  // a swipe
    EXPECT_FLOAT_EQ(place(), -800);
    drag(-100, 2);  // there is no further page
    drag(60, 120);  // too slow and too short
    EXPECT_FLOAT_EQ(place(), -800);
    pages.GoTo(0);
    // A page that doesn't exist leaves the way to page 0 as it is. Taken as the last page, it
    // would make the swipe below end on 2 instead of 1.
    pages.GoTo(7);
    world.Frames(10);
    finger.Drag({300, 200}, {180, 200}, 3);  // catches the page while it is moving
    world.Frames(60);
    EXPECT_EQ(rested, (std::vector{1, 2, 2, 2, 1}));
    pages.JumpTo(2);
    EXPECT_FLOAT_EQ(place(), -800);
}

}
}
