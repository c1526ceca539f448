/*
 * Tests buttons, sliders, dropdowns and event triggers by touch. Build writes JSON to a template
 * file, loads it and puts a copy below the canvas; a simulated finger then presses, drags and lets
 * go, and the test reads what the controls called or show. Door is the receiver of calls named in
 * the JSON, so its class has to be registered before a file is read, which the fixture's
 * constructor does.
 */
#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "engine/ui/finger.h"
#include "engine/ui/input/dropdown.h"
#include "engine/ui/input/event_trigger.h"
#include "engine/ui/input/slider.h"

namespace quintara::engine {
namespace {

class Door : public Component {
public:
    static void Describe(Description<Door>& d) {
        d.Base<Component>().Call<&Door::Knock>("Knock").Call<&Door::SetOpen>("SetOpen");
    }
    void Knock() { ++knocks; }
    void SetOpen(float value) { open = value; }

    int knocks = 0;
    float open = 0;
};

class ControlsTest : public TouchTest {
protected:
    ControlsTest() { Classes::Register<Door>(); }

    SceneObject& Build(const std::string& text) {
        const std::string name = "t" + std::to_string(++files);
        assets.Write(name + ".json", text);
        return Instantiate(The<Assets>().LoadTemplate(name), &canvas);
    }

    TestAssets assets;
    int files = 0;
};

TEST_F(ControlsTest, AButtonCallsWhatDataAndCodeAskFor) {
    // The first call names an object, the second one of its components; both end at the Door.
    SceneObject& built = Build(R"({"name": "Door", "components": [{"type": "Door"}], "children": [
        {"name": "Button", "transform": {"size": [80, 80]}, "components": [{"type": "Image"}, {"type": "Button", "onClick": [
            {"target": "@Door", "call": "Knock"}, {"target": "@Door:Door", "call": "SetOpen", "number": 0.5}]}]}]})");
    auto& button = *built.GetBelow<Button>();
    auto& door = *built.Get<Door>();
    int clicks = 0;
    button.OnClick.Add([&] { ++clicks; });
    const auto tap = [&] { finger.Tap(button.Object()); };
    tap();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(door.knocks, 1);  // the click has reached the copy, not the template
    EXPECT_EQ(door.open, 0.5f);

    button.SetInteractable(false);
    tap();
    button.SetInteractable(true);
    auto& group = built.Add<CanvasGroup>();
    group.SetInteractable(false);
    tap();
    EXPECT_EQ(clicks, 1);
    group.SetInteractable(true);
    finger.Down(button.Object());
    group.SetInteractable(false);
    // The button was free when pressed but not when let go, so this is no click.
    finger.Up();
    EXPECT_EQ(clicks, 1);
}

TEST_F(ControlsTest, ACallThatNobodyCanDoIsFoundWhenTheFileIsRead) {
    // An object or a component may be named as target; in either case the unknown "Knok" stops
    // Build, before there is a click.
    for (const char* target : {"@Door", "@Door:Button"}) {
        const std::string text = R"({"name": "Door", "components": [{"type": "Door"}, {"type": "Button",
            "onClick": [{"target": ")" +
                                 std::string(target) + R"(", "call": "Knok"}]}]})";
        try {
            Build(text);
            ADD_FAILURE();
        } catch (const DataError& error) {
            EXPECT_NE(std::string(error.what()).find("'Door' has no operation 'Knok'"), std::string::npos);
        }
    }
}

TEST_F(ControlsTest, AControlShowsThatItIsPressedOrDisabled) {
    SceneObject& panel = AddPanel("panel", {0, 0, 100, 100});
    auto& button = panel.Add<Button>();
    const auto brightness = [&] { return panel.Get<Image>()->GetMesh().vertices[0].color.r; };
    const auto scale = [&] { return panel.GetTransform().LocalScale().x; };
    panel.GetTransform().SetLocalScale({2, 2, 1});
    finger.Down(panel);
    EXPECT_GT(scale(), 1.9f);  // the transition is running
    world.Frames(10);
    // Pressing shrinks to 95 percent of the scale the panel had: 2 * 0.95 = 1.9. Ten frames are
    // enough for the transition to end.
    EXPECT_NEAR(scale(), 1.9f, 1e-5f);
    EXPECT_NEAR(brightness(), 0.8f, 1e-5f);
    // Copied while pressed, the panel gives a copy at its resting scale, not at 1.9.
    EXPECT_EQ(Instantiate(panel).GetTransform().LocalScale().x, 2);
    finger.Move({500, 500});
    world.Frames(10);
    // Moving off ends the pressed look though the finger is still down, and the scale has to
    // return to exactly 2.
    EXPECT_EQ(scale(), 2);
    EXPECT_EQ(brightness(), 1);
    finger.Up();
    button.SetInteractable(false);
    world.Frames(10);
    EXPECT_LT(brightness(), 0.8f);
    panel.SetActive(false);
    button.SetInteractable(true);
    panel.SetActive(true);
    // No frame has run since, so the look must be set at once on activation and not fade in.
    EXPECT_EQ(brightness(), 1);
}

TEST_F(ControlsTest, ASliderFollowsTheFingerWithinItsRange) {
    SceneObject& built = Build(R"({"name": "Slider", "transform": {"size": [200, 50]},
        "components": [{"type": "Image"}, {"type": "Slider", "handle": "@Handle", "maximum": 10}],
        "children": [{"name": "Handle", "components": [{"type": "Image"}]}]})");
    auto& slider = *built.Get<Slider>();
    std::vector<float> heard;
    slider.OnValueChanged.Add([&](float value) { heard.push_back(value); });
    const Vector2 middle = Finger::MiddleOf(built);
    finger.Drag(middle, middle + Vector2{500, 0}, 1);
    // Pressing the middle of the range 0 to 10 gives 5; the drag of 500 leads far past the end and
    // stops at 10.
    EXPECT_EQ(heard, (std::vector{5.0f, 10.0f}));
    EXPECT_EQ(built.Find("Handle")->GetTransform().AnchorMin().x, 1);
    slider.SetRange(0, 4);
    EXPECT_EQ(slider.Value(), 4);
}

TEST_F(ControlsTest, ADropdownOffersItsOptionsUntilOneIsChosen) {
    SceneObject& panel = Build(R"({"name": "Dropdown", "transform": {"size": [200, 50]},
        "components": [{"type": "Image"}, {"type": "Dropdown", "options": ["None", "Basic", "Advanced"],
            "optionTemplate": "@Option", "chosenTemplate": "@Option"}], "children": [
        {"name": "Option", "components": [{"type": "Image"}, {"type": "Button"}, {"type": "Label"}]}]})");
    auto& dropdown = *panel.Get<Dropdown>();
    std::vector<int> heard;
    dropdown.OnValueChanged.Add([&](int value) { heard.push_back(value); });
    finger.Tap(panel);
    // The open list sits below the canvas, not the dropdown, and an option is found there by its
    // text.
    finger.Tap(*canvas.Find("Options/Advanced"));
    EXPECT_EQ(heard, std::vector{2});
    EXPECT_EQ(canvas.Find("Options"), nullptr);
    finger.Tap(panel);
    finger.Down({10, 10});
    finger.Up();
    EXPECT_EQ(canvas.Find("Options"), nullptr);
    // A press outside the list closes it and keeps the choice.
    EXPECT_EQ(dropdown.Value(), 2);
}

TEST_F(ControlsTest, AnEventTriggerPassesTouchesOn) {
    SceneObject& built = Build(
        R"({"name": "Trigger", "transform": {"size": [80, 80]}, "components": [{"type": "Image"}, {"type": "Door"},
        {"type": "EventTrigger", "triggers": [{"type": "PointerDown", "callback": [{"target": "@Trigger:Door", "call": "Knock"}]}]}]})");
    int ups = 0;
    built.Get<EventTrigger>()->AddListener(EEventTriggerType::PointerUp, [&](const Pointer&) { ++ups; });
    finger.Down(built);
    // "PointerDown" comes from the file and acts at the press; the listener for PointerUp comes
    // from code.
    EXPECT_EQ(built.Get<Door>()->knocks, 1);
    EXPECT_EQ(ups, 0);
    finger.Up();
    EXPECT_EQ(ups, 1);
}

}
}
