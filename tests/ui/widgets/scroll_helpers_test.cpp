/*
 * Checks the components that move, limit or watch a scroll view. The fixture builds a view that
 * scrolls sideways over a content three times as wide, and each test adds one helper to it.
 * Changes are mostly checked after some frames have run, because the helpers work during the frame
 * update. Positions are normalized: 0 is the start and 1 the end of the 800 units that the content
 * can move.
 */
#include "ui/widgets/scroll_helpers.h"

#include <gmock/gmock.h>

#include "engine/ui/finger.h"
#include "toolbox/layout/test_list.h"
#include "ui/widgets/scrolling.h"

namespace quintara::ui {
namespace {

using engine::Vector2;
using testing::ElementsAre;
using toolbox::Author;

// A view of 400 over a content of 1200, side by side.
class ScrollHelpersTest : public engine::TouchTest {
protected:
    ScrollHelpersTest() {
        engine::Classes::Register<ScrollRectScrollLimiter, ScrollRectAutoScroller, ScrollRectEventDispatcher,
                                  ScrollSnapCulling, DragThresholdAdjust>();
        view.SetContent(content.GetTransform());
        view.SetScrollable(true, false);
    }
    float Position() const { return view.NormalizedPosition().x; }

    engine::SceneObject& object = AddPanel("view", {100, 100, 400, 400});
    engine::ScrollView& view = object.Add<engine::ScrollView>();
    engine::SceneObject& content = AddEmpty("content", {0, 0, 1200, 400}, &object);
};

TEST_F(ScrollHelpersTest, ScrollerMovesTheViewBesideIt) {
    auto& scroller = object.Add<ScrollRectScroller>();
    std::string done;
    scroller.ScrollTo({0.6f, 0}, {.finishedCallback = [&] { done += "now "; }});
    EXPECT_FLOAT_EQ(scroller.NormalizedPosition(), 0.6f);
    // Snapping turns the target 0.6 into the end, 1. The callback waits for the animation, whereas
    // the call above without a duration finished at once. 30 frames are half a second, enough for
    // the 0.3 s.
    scroller.ScrollTo({0.6f, 0}, {.duration = 0.3f, .snap = true, .finishedCallback = [&] { done += "later "; }});
    EXPECT_EQ(done, "now ");
    world.Frames(30);
    EXPECT_EQ(done, "now later ");
    EXPECT_EQ(scroller.NormalizedPosition(), 1);
    // The jump centres its target: the content's middle is at 600 and the view's at 200, so it
    // moves by 400 of 800.
    scroller.JumpTo(content.GetTransform());
    EXPECT_FLOAT_EQ(scroller.NormalizedPosition(), 0.5f);
}

TEST_F(ScrollHelpersTest, LimiterKeepsThePositionWhileItIsEnabled) {
    auto& limiter = object.Add<ScrollRectScrollLimiter>();
    Author(limiter, "minLimit", Vector2{0.2f, 0});
    Author(limiter, "maxLimit", Vector2{0.8f, 1});
    // The limiter corrects the position in the next frame, so the result is read after one.
    const auto rest = [&](float position) {
        view.SetNormalizedPosition({position, 0});
        world.Frames(1);
        return Position();
    };
    EXPECT_FLOAT_EQ(rest(0.1f), 0.2f);
    EXPECT_FLOAT_EQ(rest(0.9f), 0.8f);
    EXPECT_FLOAT_EQ(rest(0.5f), 0.5f);
    limiter.SetEnabled(false);
    EXPECT_FLOAT_EQ(rest(0.9f), 0.9f);
}

TEST_F(ScrollHelpersTest, AutoScrollerGoesOnToTheEnd) {
    auto& scroller = object.Add<ScrollRectAutoScroller>();
    Author(scroller, "scrollSpeed", Vector2{0.5f, 0});
    // This frame runs while scrollRect is not set yet, which the scroller must bear without moving
    // the view.
    world.Frames(1);
    Author(scroller, "scrollRect", engine::Ref(&view));
    world.Frames(60);
    EXPECT_NEAR(Position(), 0.5f, 0.001f);
    // At 0.5 per second, 90 more frames would lead to 1.25, but the scroller stops at the end.
    world.Frames(90);
    EXPECT_EQ(Position(), 1);
}

TEST_F(ScrollHelpersTest, DispatcherTellsOfDragsOfTheView) {
    auto& dispatcher = object.Add<ScrollRectEventDispatcher>();
    std::string told;
    dispatcher.OnDragBegin.Add([&] { told += "begin "; });
    dispatcher.OnDragEnd.Add([&] { told += "end "; });
    finger.Drag({400, 300}, {200, 300}, 5);
    EXPECT_EQ(told, "begin end ");
    EXPECT_GT(Position(), 0);
}

TEST_F(ScrollHelpersTest, OtherPagesAreShownOnlyWhileTheyMove) {
    auto& pages = object.Add<engine::PageScroller>();
    for (const char* name : {"a", "b", "c"}) AddPanel(name, {}, &content);
    auto& culling = engine::NewObject("culling");
    // The object stays inactive until its snapper is set, so that the culling finds the field
    // filled when it wakes up.
    culling.SetActive(false);
    Author(culling.Add<ScrollSnapCulling>(), "snapper", engine::Ref(&pages));
    culling.SetActive(true);
    world.Frames(1);
    const auto alphas = [&] {
        std::vector<float> found;
        for (const auto* group : content.GetAllBelow<engine::CanvasGroup>()) found.push_back(group->Alpha());
        return found;
    };
    pages.GoTo(1);
    EXPECT_THAT(alphas(), ElementsAre(1, 1, 1));
    world.Frames(30);
    // Page 1 is the middle one, as pages count from 0. After half a second it rests, and its
    // neighbours are hidden.
    EXPECT_THAT(alphas(), ElementsAre(0, 1, 0));
    finger.Down({400, 300});
    finger.Move({300, 300});
    // The finger is still down here: the drag alone must bring the neighbours back, before any
    // page change.
    EXPECT_THAT(alphas(), ElementsAre(1, 1, 1));
}

TEST_F(ScrollHelpersTest, DenserScreensNeedALongerDrag) {
    Author(object.Add<DragThresholdAdjust>(), "modifier", 240.0f);
    world.Frames(1);
    auto& screen = engine::The<engine::Screen>();
    // The threshold grows with the density divided by the modifier, but does not shrink: 480 / 240
    // doubles 10 to 20, while 120 / 240 leaves it at 10. The list takes its element type from the
    // first pair.
    for (const auto& [dotsPerInch, threshold] : {std::pair(480.0f, 20), {120.0f, 10}}) {
        screen.Set(screen.Size(), dotsPerInch, screen.SafeArea());
        EXPECT_EQ(engine::The<engine::Input>().DragThreshold(), threshold);
    }
}

}
}
