/*
 * Tests two tutorial parts on scene objects that are put together by hand. The step test runs the
 * step as a coroutine, plays the user's clicks and compares the texts shown so far with the state
 * of the click area. The mask test switches a mask on and off and follows which children of a list
 * move under it and where they end up afterwards.
 */
#include "tutorial/ui_tutorial_step.h"

#include <gmock/gmock.h>

#include "engine/test_world.h"
#include "game_classes.h"
#include "toolbox/layout/test_list.h"
#include "tutorial/tutorial_controller.h"
#include "tutorial/tutorial_mask_component.h"

namespace quintara::tutorial {
namespace {

using engine::NewObject;
using engine::SceneObject;
using toolbox::Author;

TEST(UITutorialStep, ShowsItsTextsOneAfterTheOther) {
    RegisterGameClasses();
    TestWorld world;
    engine::AnimatorGraph graph;
    // The trigger leads from Shown to HideStep, whose clip of 0.1 leads back to Shown without a
    // condition, so one trigger makes one round.
    engine::FromJson(graph, R"({
        "parameters": {"IsVisible": false, "ShowNextStep": "trigger"},
        "behaviours": [{"type": "StateEventDispatcher"}],
        "layers": [{"states": [
            {"name": "Shown", "transitions": [{"to": "HideStep", "when": "ShowNextStep"}]},
            {"name": "HideStep", "clip": {"length": 0.1}, "transitions": [{"to": "Shown"}]}]}]})");
    SceneObject& panel = NewObject("Panel");
    // The panel stays inactive until its animator, fields and sub-steps are set, so that
    // activation finds the step complete.
    panel.SetActive(false);
    auto& animator = panel.Add<engine::Animator>();
    animator.SetGraph(&graph);
    SceneObject &text = NewObject("Text", &panel), &area = NewObject("Area", &panel);
    auto& step = panel.Add<UITutorialStep>();
    Author(step, "animator", engine::Ref(&animator));
    Author(step, "descriptionTxt", engine::Ref(&text.Add<ui::LocalizedTextComponent>()));
    Author(step, "subStepUIContainer", engine::Ref(&NewObject("More", &panel)));
    Author(step, "clickableArea", engine::Ref(&area));
    std::string shown;
    // Each callback adds its letter, so the string tells which sub-steps have run, in which order
    // and how often.
    step.SetSubSteps(
        {{"", {}, [&] { shown += "a"; }}, {"", {}, [&] { shown += "b"; }}, {"", {}, [&] { shown += "c"; }}});
    panel.SetActive(true);

    SceneObject& controller = Instantiate(engine::The<engine::Assets>().LoadTemplate("tutorial/controller"));
    const auto running = step.StartRoutine(step.Execute(*controller.Get<TutorialController>()));
    // Ten frames leave ample time for the short clip, yet without a click the text must not move
    // on. The loop clicks twice: "a" becomes "ab", then "abc". After the third text the routine
    // ends without another click.
    for (const char* const expected : {"a", "ab"}) {
        world.Frames(10, 0.1);
        EXPECT_EQ(shown, expected);
        EXPECT_TRUE(running.IsRunning() && area.IsActive());
        step.UserActionClick();
    }
    world.Frames(10, 0.1);
    EXPECT_EQ(shown, "abc");
    EXPECT_FALSE(running.IsRunning() || area.IsActive());
}

TEST(TutorialMaskComponent, GivesBackWhatItHasLifted) {
    RegisterGameClasses();
    TestWorld world;
    SceneObject& list = NewObject("List");
    for (const char* const name : {"A", "B", "C", "D"}) {
        SceneObject& entry = NewObject(name, &list);
        // A gets "x", B and C get "y", and D has no component at all. A mask for "y" must
        // therefore pass over a different identifier as well as a missing one.
        if (*name != 'D') Author(entry.Add<TutorialComponent>(), "identifier", std::string(*name == 'A' ? "x" : "y"));
    }
    SceneObject& mask = NewObject("Mask");
    mask.SetActive(false);
    Author(mask.Add<TutorialMaskComponent>(), "componentIdentifier", std::string("y"));
    const auto names = [](const SceneObject& parent) {
        std::string all;
        for (const auto& child : parent.Children()) all += child->name;
        return all;
    };
    // "ABCD" rather than "ADBC" shows that B and C return to their old places and not to the end
    // of the list. The second round shows that the mask can lift them again.
    for (int i = 0; i < 2; ++i) {
        mask.SetActive(true);
        EXPECT_EQ(names(mask), "BC");
        mask.SetActive(false);
        EXPECT_EQ(names(list), "ABCD");
    }
}

}
}
