/*
 * Compares what components are told about touches with the calls expected, in their order. Small
 * handlers write each call as "name:event " to one global trace, and Taken returns and empties it,
 * so a check covers the steps since the one before. The same path calls an optional hook, with
 * which tests destroy, disable or throw in the middle of a call. Trace and hook outlive a test, so
 * the fixture resets them.
 */
#include "engine/ui/input/input.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/ui/finger.h"

namespace quintara::engine {
namespace {

std::string inputTrace;
std::function<void(Component&, const std::string&)> whenTold;

void Note(Component& who, const char* what) {
    // Written before the hook runs, since the hook may destroy `who` or throw.
    inputTrace += who.Object().name + ":" + what + " ";
    if (whenTold) whenTold(who, what);
}

class Pressed : public Component, public IPointerPress, public IPointerOver {
public:
    static void Describe(Description<Pressed>& d) { d.Base<Component>(); }
    void OnPointerDown(const Pointer&) override { Note(*this, "down"); }
    void OnPointerUp(const Pointer&) override { Note(*this, "up"); }
    void OnPointerEnter(const Pointer&) override { Note(*this, "enter"); }
    void OnPointerExit(const Pointer&) override { Note(*this, "exit"); }
};

class Clicked : public Component, public IPointerClick {
public:
    static void Describe(Description<Clicked>& d) { d.Base<Component>(); }
    void OnPointerClick(const Pointer&) override { Note(*this, "click"); }
};

class Dragged : public Component, public IPointerDrag {
public:
    static void Describe(Description<Dragged>& d) { d.Base<Component>(); }
    // `accepted` works as a choice of axes: {0, 1} takes any way with a vertical part, up or down,
    // and refuses {50, 0}.
    bool AcceptsDrag(Vector2 way) const override { return accepted.x * way.x != 0 || accepted.y * way.y != 0; }
    void OnBeginDrag(const Pointer&) override { Note(*this, "begin"); }
    // Leaves no note, so the trace does not depend on the number of moves.
    void OnDrag(const Pointer&) override {}
    void OnEndDrag(const Pointer&) override { Note(*this, "end"); }

    Vector2 accepted{1, 1};
};

class InputTest : public TouchTest {
protected:
    InputTest() {
        inputTrace.clear();
        whenTold = nullptr;
        The<Screen>().Set(Screen::reference, 160, {});
    }
    // The hooks hold references to locals of a test, so none may stay behind when it ends.
    ~InputTest() override { whenTold = nullptr; }
    static std::string Taken() { return std::exchange(inputTrace, {}); }

    SceneObject& outer = AddPanel("outer", {0, 0, 600, 600});
    SceneObject& inner = AddPanel("inner", {100, 100, 200, 200}, &outer);
};

TEST_F(InputTest, EachKindOfTouchGoesToTheNearestThatTakesIt) {
    outer.Add<Clicked>();
    outer.Add<Pressed>();
    finger.Tap(inner);
    EXPECT_EQ(Taken(), "outer:enter outer:down outer:up outer:click outer:exit ");
    auto& own = inner.Add<Pressed>();
    finger.Tap(inner);
    // Each kind of event looks for its own taker upwards from the touched object: the press stops
    // at the inner panel, while the click goes on to the outer one.
    EXPECT_EQ(Taken(), "inner:enter inner:down inner:up outer:click inner:exit ");
    own.SetEnabled(false);
    inner.Add<Clicked>();
    world.Frames(2, 1);
    finger.Tap(inner);
    EXPECT_EQ(Taken(), "outer:enter outer:down outer:up inner:click outer:exit ");
}

TEST_F(InputTest, APressThatWentElsewhereIsNoClick) {
    inner.Add<Clicked>();
    inner.Add<Pressed>();
    finger.Down(inner);
    finger.Move({500, 500});
    EXPECT_EQ(Taken(), "inner:enter inner:down inner:exit ");
    finger.Up();
    // Whoever got the press hears its end, wherever the finger is by then. A click also needs the
    // finger to be over it.
    EXPECT_EQ(Taken(), "inner:up ");
    finger.Down(inner);
    finger.Cancel();
    EXPECT_EQ(Taken(), "inner:enter inner:down inner:exit inner:up ");
    finger.Down(inner);
    finger.Move({500, 500});
    finger.Move({210, 210});
    finger.Up();
    // Leaving does not spoil the click for good, as the finger came back before it was lifted.
    EXPECT_EQ(Taken(), "inner:enter inner:down inner:exit inner:enter inner:up inner:click inner:exit ");
}

TEST_F(InputTest, APressBecomesADragOfWhoAcceptsItsDirection) {
    struct {
        Vector2 way;
        const char* told;
    } cases[] = {
        {{0, 9}, "inner:up inner:click inner:exit "},  // not far enough
        {{0, 50}, "inner:exit inner:up list:begin list:end "},
        {{50, 0}, "inner:exit inner:up outer:begin outer:end "},
    };
    SceneObject& list = AddEmpty("list", {0, 0, 600, 600}, &outer);
    // The list covers the outer panel exactly, so the inner one keeps its place while the list
    // comes between the two.
    inner.SetParent(&list);
    list.Add<Dragged>().accepted = {0, 1};
    outer.Add<Dragged>().accepted = {1, 0};
    inner.Add<Clicked>();
    inner.Add<Pressed>();
    for (const auto& c : cases) {
        finger.Down({200, 200});
        // Drops the enter and the down, so the trace begins with the move. Once a drag begins, the
        // pressed object gets its exit and up first, and no click follows.
        Taken();
        finger.Move(Vector2{200, 200} + c.way);
        finger.Up();
        EXPECT_EQ(Taken(), c.told);
    }
    // If no object accepts the drag, the innermost one gets it.
    outer.Get<Dragged>()->accepted = {0, 1};
    finger.Drag({200, 200}, {250, 200}, 1);
    EXPECT_NE(Taken().find("list:begin"), std::string::npos);
}

TEST_F(InputTest, WhoeverEndsInsideACallLeavesACleanPointer) {
    const std::function<void(Component&)> endings[] = {
        [](Component& who) { Destroy(&who.Object()); },
        [](Component& who) { Destroy(&who); },
        [](Component& who) { who.Object().SetActive(false); },
        [](Component& who) { who.SetEnabled(false); },
        [](Component&) { throw Error("broken"); },
    };
    for (const auto& ending : endings) {
        for (const std::string moment : {"enter", "down", "up", "click", "begin", "end"}) {
            // Held by a Ref, because the endings may destroy the object while the test still asks
            // for it.
            const Ref<SceneObject> target = &AddPanel("target", {700, 700, 200, 200});
            target->Add<Pressed>();
            target->Add<Clicked>();
            target->Add<Dragged>();
            // Removes itself at the first call that matches, so that each round has one ending.
            whenTold = [&](Component& who, const std::string& what) {
                if (what == moment) std::exchange(whenTold, nullptr), ending(who);
            };
            finger.Tap(*target);
            // The tap brings the first four moments and the drag the other two. The drag is given
            // by positions, since the target may be gone after the tap.
            finger.Drag({800, 800}, {850, 850}, 2);
            EXPECT_FALSE(The<Input>().IsAnythingHeld());
            Destroy(target.Get());
            world.Frames(1);
            Taken();
            finger.Tap(inner);  // and the next touch means what it says
        }
    }
    // After 30 rounds, 5 endings at 6 moments, a plain tap must give its click and nothing left
    // over from them.
    inner.Add<Clicked>();
    finger.Tap(inner);
    EXPECT_EQ(Taken(), "inner:click ");
}

TEST_F(InputTest, WhoIsDisabledMeanwhileStillHearsTheEnd) {
    outer.Add<Pressed>();
    outer.Add<Dragged>();
    finger.Down(outer);
    Taken();
    outer.SetActive(false);
    world.Frames(1);
    // The end is told in the next frame, without waiting for the finger to be lifted.
    EXPECT_EQ(Taken(), "outer:exit outer:up ");
    outer.SetActive(true);
    finger.Up();
    // The press is already over, so being active again brings no second up.
    EXPECT_EQ(Taken(), "");
    finger.Down({300, 300});
    finger.Move({400, 300});
    Taken();
    outer.Get<Dragged>()->SetEnabled(false);
    world.Frames(1);
    EXPECT_EQ(Taken(), "outer:end ");
}

TEST_F(InputTest, AClickReachesOnlyWhoWasThereWhenItBegan) {
    inner.Add<Clicked>();
    finger.Down(inner);
    SceneObject& popup = AddPanel("popup", {0, 0, 1000, 1000});
    popup.Add<Clicked>();
    finger.Up();
    // The popup now covers the panel, so the panel is no longer under the finger, and the popup
    // was not there at the touch.
    EXPECT_EQ(Taken(), "");
    finger.Tap(popup);
    EXPECT_EQ(Taken(), "popup:click ");
}

TEST_F(InputTest, ADoubleTapClicksNothingThatItsFirstTapHasShown) {
    const Rect place{100, 100, 200, 200};
    struct {
        const char* shown;
        Rect area;
        double wait;
        const char* told;
    } cases[] = {
        {"pay", place, 0.1, ""},
        {"pay", {0, 0, 600, 600}, 0.1, ""},
        {"pay", place, 0.5, "pay:click "},
        {"next", place, 0.1, "next:click "},  // the button of the next page
    };
    // The first tap replaces its button with what the case names. A second tap 0.1 later is
    // ignored if it would hit something new, even a larger object, but not if a button of the same
    // name and place has followed. After 0.5 it counts in any case.
    for (const auto& c : cases) {
        SceneObject& first = AddPanel("next", place);
        first.Add<Clicked>();
        Ref<SceneObject> shown;
        whenTold = [&](Component&, const std::string&) {
            const auto running = std::exchange(whenTold, nullptr);
            Destroy(&first);
            shown = &AddPanel(c.shown, c.area);
            shown->Add<Clicked>();
            shown->Add<Dragged>();
        };
        finger.Tap(first);
        Taken();
        // This long frame must not use up the time in which a second tap is ignored; `wait` counts
        // from after it.
        world.Frames(1, 1);  // the click has taken so long
        world.Frames(1, c.wait);
        finger.Down({200, 200});
        finger.Up();
        EXPECT_EQ(Taken(), c.told);
        finger.Drag({200, 200}, {250, 200}, 1);
        // Only the click is held back, and a drag begins even on what has just been shown.
        EXPECT_NE(Taken().find(":begin"), std::string::npos);
        Destroy(shown.Get());
        // Lets enough time pass that the first tap of the next case is not taken for a second one.
        world.Frames(2, 1);
    }
}

TEST_F(InputTest, TellsEverybodyWhatIsTouched) {
    std::string touched;
    const auto note = [&](const Pointer& pointer) { touched += pointer.hit ? pointer.hit->name + " " : "nothing "; };
    The<Input>().OnPressed.Add(note);
    The<Input>().OnReleased.Add(note);
    finger.Down(inner);
    finger.Move({900, 900});
    finger.Up();
    finger.Down({900, 900});
    // The release tells what lies under the finger at that moment, not what was pressed.
    EXPECT_EQ(touched, "inner nothing nothing ");
}

TEST_F(InputTest, FollowsSeveralFingersUnlessToldOtherwise) {
    for (const bool isAllowed : {true, false}) {
        The<Input>().SetMultiTouch(isAllowed);
        inner.GetOrAdd<Clicked>();
        Finger second(world, 1);
        // The first finger stays down during the tap of the second, which is ignored altogether if
        // only one is allowed.
        finger.Down({500, 500});
        second.Tap(inner);
        finger.Up();
        EXPECT_EQ(Taken(), isAllowed ? "inner:click " : "");
    }
}

TEST_F(InputTest, KnowsWhatIsHeldAndPassesOnTheBackKey) {
    auto& input = The<Input>();
    int backs = 0;
    The<Application>().OnBackKey.Add([&] { ++backs; });
    const auto press = [&](bool isDown, bool isRepeat) {
        input.Add(KeyEvent{"Escape", isDown, isRepeat, true, false, false});
        world.Frames(1);
    };
    press(true, false);
    EXPECT_TRUE(input.WasPressed("Escape"));
    press(true, true);
    // A repeat while the key is held is no new press, so the back key is also passed on just once.
    EXPECT_FALSE(input.WasPressed("Escape"));
    EXPECT_TRUE(input.IsAnythingHeld());
    press(false, false);
    EXPECT_FALSE(input.IsAnythingHeld());
    EXPECT_EQ(backs, 1);
    finger.Down({900, 900});
    // A finger on an empty place counts as held too.
    EXPECT_TRUE(input.IsAnythingHeld());

    input.Add(KeyEvent{"R", true, false, false, true, true});
    world.Frames(1);
    EXPECT_TRUE(input.WasPressed("Ctrl+Shift+R"));
    // With modifiers down, the bare name of the key does not match.
    EXPECT_FALSE(input.WasPressed("R"));
}

TEST_F(InputTest, TheDragThresholdGrowsWithTheDensityOfTheScreen) {
    for (const auto& [dots, threshold] : {std::pair{480.0f, 30}, {120.0f, 10}}) {
        The<Screen>().Set(Screen::reference, dots, {});
        // In proportion to 480 dots, 120 would give 7.5, but the threshold stays at 10.
        EXPECT_EQ(The<Input>().DragThreshold(), threshold);
    }
}

}
}
