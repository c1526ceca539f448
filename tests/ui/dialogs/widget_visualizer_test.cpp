/*
 * Checks how widgets are shown and hidden, and how a controller finds its widget. The plain
 * visualizer switches the object's active flag; the popup one runs an animator and also closes on
 * touches. The popup fixture wires two buttons to Toggle(), so a single tap can reach the popup
 * twice, as a click on the button and as a touch outside, and the tests check that both together
 * give one result. The last test follows a widget controller from finding its widget to its own
 * destruction.
 */
#include "ui/dialogs/widget_visualizer.h"

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "core/messaging/global_context.h"
#include "engine/assets.h"
#include "engine/ui/finger.h"
#include "engine/ui/input/button.h"
#include "ui/widgets/awidget_controller.h"

namespace quintara::ui {
namespace {

TEST(WidgetVisualizer, APlainOneSwitchesTheObject) {
    TestWorld world;
    auto& widget = engine::NewObject("widget").Add<AWidget>();
    Hide(widget, false);
    EXPECT_FALSE(widget.Object().IsActive());
    Show(widget, false);
    EXPECT_TRUE(widget.Object().IsActive());
    // The test added no visualizer: Hide made one and Show used the same again.
    EXPECT_EQ(widget.Object().GetAll<WidgetVisualizer>().size(), 1u);
}

// Dispatches `UnityUpdateSignal` in each frame, as an object of the core context does in the game.
class FrameTeller : public engine::Component, public engine::IPerFrame {
    void OnFrame() override { core::GlobalContext::GetSignal<app::UnityUpdateSignal>().Dispatch(0); }
};

// A popup with a button of its own, beside two buttons that toggle it.
class PopupVisualizerTest : public engine::TouchTest {
protected:
    PopupVisualizerTest() {
        // The graph below names the dispatcher as a behaviour, so its type must be known before
        // the JSON is read.
        engine::Classes::Register<PopupWidgetVisualizer, toolbox::StateEventDispatcher>();
        canvas.Add<FrameTeller>();
        auto& graph = engine::The<engine::Assets>().Create<engine::AnimatorGraph>();
        // From Visible the first matching transition counts: without Animate it jumps straight to
        // Hidden, otherwise it goes through the Hide clip of 0.5. Showing always runs through the
        // Show clip.
        FromJson(graph, R"({"parameters": {"Animate": false, "IsVisible": true},
            "behaviours": [{"type": "StateEventDispatcher"}], "layers": [{"states": [
                {"name": "Visible", "transitions": [{"to": "Hidden", "when": "not IsVisible and not Animate"},
                                                    {"to": "Hide", "when": "not IsVisible"}]},
                {"name": "Hide", "clip": {"length": 0.5}, "transitions": [{"to": "Hidden"}]},
                {"name": "Hidden", "transitions": [{"to": "Show", "when": "IsVisible"}]},
                {"name": "Show", "clip": {"length": 0.5}, "transitions": [{"to": "Visible"}]}]}]})");
        popupObject.Add<engine::Animator>().SetGraph(&graph);
        popup = &popupObject.Add<PopupWidgetVisualizer>();
        for (auto* const button : {&first, &second}) {
            // Toggle gets the button that was clicked, so the popup can tell a second tap on the
            // same one from a tap on the other.
            button->Add<engine::Button>().OnClick.Add([this, button] { popup->Toggle(button); });
        }
        // Lets the popup start and close itself before a test touches it, as IsVisible is true in
        // the graph at first.
        world.Frames(1);
    }

    engine::SceneObject& first = AddPanel("first", {0, 0, 100, 100});
    engine::SceneObject& second = AddPanel("second", {200, 0, 100, 100});
    engine::SceneObject& popupObject = AddPanel("popup", {0, 500, 300, 300});
    // A child of the popup, so touches on it count as touches on the popup, unlike those on the
    // other panels.
    engine::SceneObject& inside = AddPanel("inside", {0, 0, 100, 100}, &popupObject);
    engine::SceneObject& elsewhere = AddPanel("elsewhere", {800, 800, 100, 100});
    PopupWidgetVisualizer* popup = nullptr;
};

TEST_F(PopupVisualizerTest, ATouchOpensItAndTheNextOneClosesIt) {
    int closed = 0;
    popup->OnClosePopup.Add([&] { ++closed; });
    EXPECT_FALSE(popup->IsVisible()) << "it starts closed";
    finger.Tap(first);
    // The release belongs to the same tap that opened it and must not count as a touch outside.
    EXPECT_TRUE(popup->IsVisible()) << "also after the end of the press that opened it";
    world.Frames(60);
    // IsVisible is true from the start of the opening, this only once the Show clip has ended.
    EXPECT_TRUE(popup->IsCompletelyVisible());
    // The tap is both a touch outside and a click on the button. The popup must close once and not
    // open again, hence the count of one.
    finger.Tap(first);
    EXPECT_FALSE(popup->IsVisible()) << "its button closes it";
    world.Frames(60);
    EXPECT_EQ(closed, 1);

    finger.Tap(first);
    // Here the touch outside would close it, but the click comes from another button and keeps it
    // open.
    finger.Tap(second);
    EXPECT_TRUE(popup->IsVisible()) << "it went over to the other button";
    finger.Tap(elsewhere);
    EXPECT_FALSE(popup->IsVisible());
}

TEST_F(PopupVisualizerTest, TouchesOnItselfMayLeaveItOpen) {
    // With these settings touches inside are ignored, and a touch outside closes the popup as soon
    // as it begins.
    FromJson(*popup, R"({"closeAlways": false, "closeInputPhase": "Started"})");
    finger.Tap(first);
    finger.Tap(inside);
    EXPECT_TRUE(popup->IsVisible());
    // While this is set, even a touch outside leaves the popup open.
    popup->DisableListening = true;
    finger.Tap(elsewhere);
    EXPECT_TRUE(popup->IsVisible());
    popup->DisableListening = false;
    // The finger only goes down; the phase "Started" needs no release.
    finger.Down(elsewhere);
    EXPECT_FALSE(popup->IsVisible());
}

class Amount : public AWidget {};
class AmountController : public AWidgetController<Amount> {
public:
    std::string log;

protected:
    void RegisterAtWidget(Amount& widget) override { log += widget.Object().name; }
    void UnregisterFromWidget(Amount&) override { happened = "unregistered"; }

public:
    // Static, because it is read after the controller has been destroyed, when a member such as
    // log is gone.
    static inline std::string happened;
};

TEST(AWidgetController, FindsAndInitializesItsWidget) {
    for (const bool isWidgetGone : {false, true}) {
        TestWorld world;
        auto& object = engine::NewObject("bar");
        auto& hidden = engine::NewObject("hidden", &object);
        // The inactive widget comes first among the children, so the search has to pass over it to
        // reach "amount".
        hidden.SetActive(false);
        hidden.Add<Amount>();
        auto& widget = engine::NewObject("amount", &object).Add<Amount>();
        auto& controller = object.Add<AmountController>();
        world.Frames(2);
        // The exact text also shows that the widget was registered only once.
        EXPECT_EQ(controller.log, "amount");
        EXPECT_EQ(widget.State(), AWidget::EViewState::Initialized);
        if (isWidgetGone) engine::Destroy(&widget.Object());
        world.Frames(1);
        // Clears what earlier steps or the first pass left behind, so only the controller's end
        // counts. If its widget is already gone, it must not try to unregister from it.
        AmountController::happened.clear();
        engine::Destroy(&object);
        world.Frames(1);
        EXPECT_EQ(AmountController::happened, isWidgetGone ? "" : "unregistered");
    }
}

}
}
