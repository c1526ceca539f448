/*
 * Checks how a tab view places, focuses, scrolls and removes its panels, first by direct calls and
 * then by drags of a finger. A scroll with a duration announces the new tab at once while the
 * content arrives later, so tests wait 40 frames where they need the resting place.
 */
#include "ui/tabs/tab_test.h"

namespace quintara::ui {
namespace {

using engine::EScrollMovement;
using engine::Vector2;
using testing::ElementsAre;

TEST_F(TabTest, LaysItsPanelsSideBySide) {
    AddPages(3);
    // Three panels of 400 and two gaps of 20 make 1240. Tab 2 lies two steps of 420 along, so the
    // content moves to -840.
    EXPECT_EQ(view.ContentSize(), (Vector2{1240, 300}));
    EXPECT_EQ(view.GetContentPositionForTab(2).x, -840);
    // Exactly between two tabs the even index wins: -210 is half a step and gives 0, -630 is one
    // and a half and gives 2. Far outside, the index stays at the last tab although no panel is in
    // sight.
    for (const auto& [position, index, visible] : {std::tuple(-420.0f, 1, std::vector{1}),
                                                   {-210.0f, 0, std::vector{0, 1}},
                                                   {-630.0f, 2, std::vector{1, 2}},
                                                   {-5000.0f, 2, std::vector<int>{}}}) {
        view.SetContentPosition({position, 0});
        EXPECT_EQ(view.FocusedTabIndex(), index) << position;
        EXPECT_EQ(Visible(), visible) << position;
    }
    view.FocusTab(1, true);
    EXPECT_EQ(engine::Finger::MiddleOf(Page(1).Object()), engine::Finger::MiddleOf(object));
    view.SetVisible(false);
    EXPECT_THAT(Visible(), ElementsAre());

    // Resized while hidden, so the place of the focused tab has to be worked out anew once the
    // view is shown.
    object.GetTransform().SetSizeDelta({600, 300});
    view.SetVisible(true);
    world.Frames(1);
    EXPECT_EQ(engine::Finger::MiddleOf(Page(1).Object()), engine::Finger::MiddleOf(object));
    EXPECT_THAT(Visible(), ElementsAre(1));
}

TEST_F(TabTest, AnUprightOneBeginsWithTheLowestOfItsPanels) {
    toolbox::Author(view, "orientation", TabView::EOrientation::Vertical);
    engine::SceneObject& content = *object.Find("content");
    for (const bool isActive : {true, false, true}) {
        engine::SceneObject& child = engine::NewObject("page", &content);
        child.Add<TabPage>();
        child.SetActive(isActive);
    }
    view.CollectTabPanels();
    ASSERT_EQ(view.TabCount(), 2);
    view.FocusTab(1, true);
    const Vector2 middle = engine::Finger::MiddleOf(object);
    EXPECT_EQ(engine::Finger::MiddleOf(Page(1).Object()), middle);
    // An upright step is 300 plus 20, and the earlier page lies below the later one.
    EXPECT_EQ(engine::Finger::MiddleOf(Page(0).Object()), middle - (Vector2{0, 320}));
}

TEST_F(TabTest, TellsThePanelsWhoHasTheFocus) {
    TabPage& first = NewPage();
    EXPECT_EQ(view.AddTab(first), 0);
    // Adding a panel twice yields its old index and tells it nothing again.
    EXPECT_EQ(view.AddTab(first), 0);
    EXPECT_EQ(first.log, "visible focused ");
    EXPECT_THAT(changes, ElementsAre(0));
    view.AddTab(NewPage());
    view.FocusTab(1, true);
    // There is no tab 7, so neither the focus nor the logs may change.
    view.FocusTab(7, true);
    EXPECT_EQ(first.log, "visible focused unfocused hidden ");
    EXPECT_EQ(Page(1).log, "hidden visible focused ");
    view.SetFocus(true);
    view.SetFocus(false);
    EXPECT_EQ(Page(1).log, "hidden visible focused unfocused ");

    view.SetFocus(true);
    view.ScrollToTab(0);
    view.SetFocus(false);  // a dialog opens during the movement
    world.Frames(40);
    // The end of the scroll must not hand the focus to the page when the view has lost it
    // meanwhile.
    EXPECT_FALSE(first.IsFocused());
}

TEST_F(TabTest, ALongWayLooksLikeTheLastStep) {
    AddPages(4);
    // Jumps to tab 2, next to the goal, and scrolls only the last step; both are announced before
    // a frame has passed.
    view.JumpToClosestTabAndScroll(3);
    EXPECT_THAT(changes, ElementsAre(2, 3));
    EXPECT_EQ(Place(), -840);
    world.Frames(10);
    EXPECT_THAT(Visible(), ElementsAre(2, 3));
    world.Frames(30);
    EXPECT_EQ(Place(), -1260);
    view.ScrollToNextTab();
    EXPECT_EQ(view.FocusedTabIndex(), 3);
    view.ScrollToPreviousTab();
    view.FocusTab(0, true);  // takes the place of the movement
    world.Frames(40);
    EXPECT_EQ(Place(), 0);
}

TEST_F(TabTest, WithoutADurationItMovesBeforeItAnnounces) {
    toolbox::Author(view, "scrollDuration", 0.0f);
    AddPages(3);
    float placeWhenTold = 0;
    view.OnTabChanged.Add([&](int) { placeWhenTold = Place(); });
    view.ScrollToTab(2);
    EXPECT_EQ(placeWhenTold, -840);
    // -700 is about 1.67 steps, nearest to tab 2, which has the focus already, so snapping back
    // announces nothing.
    view.SetContentPosition({-700, 0});
    view.ScrollToClosestTab();
    EXPECT_EQ(Place(), -840) << "after a drag it snaps back";

    // Moving the transform bypasses the view, which learns of it by the update: 400 / 420 rounds
    // to 1. The update changes the focus but does not snap.
    object.Find("content")->GetTransform().SetAnchoredPosition({-400, 0});
    view.UpdateFocusedTabByPosition();
    EXPECT_THAT(changes, ElementsAre(2, 1));
    EXPECT_EQ(Place(), -400);
}

TEST_F(TabTest, WhenAPanelGoesTheFocusedOneStaysOrTheNextTakesOver) {
    // Focused, removed and expected are indices before the removal. With {1, 1, 2} the next page
    // takes over; with {2, 2, 1} there is none, so the previous one does. 9 and -1 remove nothing.
    for (const auto& [focused, removed, expected] :
         {std::tuple(1, 0, 1), {1, 1, 2}, {1, 2, 1}, {2, 2, 1}, {1, 9, 1}, {1, -1, 1}}) {
        view.ClearTabs(true);
        AddPages(3);
        view.FocusTab(focused, true);
        // Held by reference because the indices shift: with {1, 0, 1} the same page is at 0
        // afterwards.
        TabPage& remaining = Page(expected);
        // Null for 9 and -1. Otherwise it is read after RemoveTab, which therefore must not free
        // the page at once.
        TabPage* const gone = dynamic_cast<TabPage*>(view.GetTabAtIndex(removed));
        view.RemoveTab(removed);
        EXPECT_EQ(view.FocusedTabPanel(), &remaining) << focused << removed;
        EXPECT_TRUE(remaining.IsFocused()) << focused << removed;
        EXPECT_EQ(Place(), view.GetContentPositionForTab(view.FocusedTabIndex()).x) << focused << removed;
        EXPECT_THAT(Visible(), ElementsAre(view.FocusedTabIndex())) << focused << removed;
        EXPECT_FALSE(gone && (gone->IsVisible() || gone->IsFocused())) << focused << removed;
    }
    view.ClearTabs(true);
    view.ScrollToClosestTab();
    TabPage& next = NewPage();
    view.AddTab(next);
    EXPECT_TRUE(next.IsFocused());
}

class TabViewInputTest : public TabTest {
protected:
    TabViewInputTest() {
        AddPages(3);
        view.FocusTab(1, true);
        toolbox::Author(input, "dragThreshold", 40.0f);
    }
    TabViewInput& input = object.Add<TabViewInput>();
};

TEST_F(TabViewInputTest, ADragEndsOnAPanel) {
    // Half a step is 210. A slow drag of 100 falls back and one of 260 goes on, with room for the
    // way spent on the threshold, while a quick 100 counts as a swipe.
    struct {
        const char* what;
        Vector2 way;
        int frames;
        int expected;
    } cases[] = {
        {"a swipe to the left", {-100, 0}, 12, 2},    {"a swipe to the right", {100, 0}, 12, 0},
        {"too slow and too short", {-100, 0}, 40, 1}, {"more than half of the way", {-260, 0}, 40, 2},
        {"below the threshold", {-35, 0}, 2, 1},      {"upwards", {-20, 150}, 10, 1},
    };
    for (const auto& c : cases) {
        view.FocusTab(1, true);
        finger.Drag({350, 200}, Vector2{350, 200} + c.way, c.frames);
        world.Frames(40);
        EXPECT_EQ(view.FocusedTabIndex(), c.expected) << c.what;
        EXPECT_EQ(Place(), view.GetContentPositionForTab(c.expected).x) << c.what;
    }
}

TEST_F(TabViewInputTest, TheContentFollowsLessBeyondItsEnds) {
    view.FocusTab(0, true);
    for (const auto& [movement, expected] : {std::pair(EScrollMovement::Unrestricted, 120.0f),
                                             {EScrollMovement::Elastic, 30.0f},
                                             {EScrollMovement::Clamped, 0.0f}}) {
        toolbox::Author(input, "movementType", movement);
        finger.Down({150, 200});
        // This move only passes the threshold of 40; the next one, of 120, shifts the content.
        // Elastic lets a quarter of that through, which is 30.
        finger.Move({200, 200});
        finger.Move({320, 200});
        EXPECT_NEAR(Place(), expected, 0.01f);
        finger.Up();
        world.Frames(40);
    }
}

TEST_F(TabViewInputTest, LockedInMidDragItComesToRest) {
    finger.Down({350, 200});
    finger.Move({300, 200});
    finger.Move({250, 200});
    EXPECT_EQ(Place(), -470);
    // The lock ends the drag although the finger is still down. The content had moved by 50, less
    // than half a step, so it returns to tab 1.
    input.SetDraggable(false);
    finger.Move({100, 200});
    world.Frames(40);
    EXPECT_EQ(Place(), -420);
    input.SetDraggable(true);
    // The first finger was never lifted, so the new drag needs another one.
    engine::Finger second(world, 1);
    second.Drag({350, 200}, {250, 200}, 5);
    EXPECT_EQ(view.FocusedTabIndex(), 2);
}

}
}
