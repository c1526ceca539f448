/*
 * Sets animator parameters through the helpers while the animator is inactive, missing or running,
 * and checks when they take effect. The fixture leaves its object inactive, so a test can queue
 * values first and then activate the object to see them applied. The rest covers resetting a
 * layer, setting parameters by named calls, and the component that resets an animator when it is
 * disabled.
 */
#include "toolbox/animation/animator_helpers.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/recorded_log.h"
#include "engine/scene_object.h"
#include "engine/test_world.h"

namespace quintara::toolbox {
namespace {

using engine::Animator;
using engine::StateHash;

class AnimatorHelpersTest : public testing::Test {
protected:
    AnimatorHelpersTest() {
        engine::Classes::Register<AnimatorParameterController>();
        auto& graph = engine::The<engine::Assets>().Create<engine::AnimatorGraph>();
        // Two ways lead out of Hidden, a bool and a trigger, so a test can cancel one and still
        // use the other. Showing and Shown end by themselves after 0.75 and 1.5.
        FromJson(
            graph,
            R"({"parameters": {"IsVisible": false, "Count": 0, "Size": 0.5, "Show": "trigger"}, "layers": [{"states": [
            {"name": "Hidden", "transitions": [{"to": "Showing", "when": "IsVisible"}, {"to": "Showing", "when": "Show"}]},
            {"name": "Showing", "clip": {"length": 0.75}, "transitions": [{"to": "Shown"}]},
            {"name": "Shown", "clip": {"length": 1.5}, "transitions": [{"to": "Hidden"}]}]}]})");
        object.SetActive(false);
        animator.SetGraph(&graph);
    }
    bool IsIn(const char* state) const { return animator.CurrentStateHash() == StateHash(state); }

    TestWorld world;
    engine::SceneObject& object = engine::NewObject("o");
    Animator& animator = object.Add<Animator>();
};

TEST_F(AnimatorHelpersTest, ParametersWaitUntilTheAnimatorIsReady) {
    auto& advanced = object.Add<AdvancedAnimator>();
    // The later value for a name replaces the earlier one, so 2 is applied. The trigger is
    // withdrawn by the reset before the animator has seen it.
    SetIntegerSafe(animator, "Count", 1);
    SetIntegerSafe(animator, "Count", 2);
    SetTriggerSafe(animator, "Show");
    advanced.ResetTrigger("Show");
    advanced.SetBool("IsVisible", true);
    advanced.UpdateAnimator(0.5f);
    advanced.SetDefaultParameter({"Size", 1.0f}, false);
    advanced.SetDefaultParameter({"Size", 2.0f}, false);
    // A default gives way to a value that was set explicitly, so Count becomes 2 and not 7. Size
    // has defaults only, and the later one wins.
    advanced.SetDefaultParameter({"Count", 7}, false);
    // The helper functions used the component that was already on the object.
    EXPECT_EQ(object.GetAll<AdvancedAnimator>().size(), 1u);
    EXPECT_EQ(animator.GetInteger("Count"), 0);
    object.SetActive(true);
    EXPECT_EQ(animator.GetInteger("Count"), 2);
    EXPECT_EQ(animator.GetFloat("Size"), 2);
    EXPECT_FALSE(animator.GetBool("Show"));
    // Showing takes 0.75 and Shown another 1.5, so on the first pass the animator is in Shown from
    // 0.75 to 2.25.
    EXPECT_TRUE(IsIn("Shown"));  // a second has passed

    // Once something has waited, enabling goes on applying the defaults.
    object.SetActive(false);
    advanced.UpdateAnimator(3);
    object.SetActive(true);
    // The 2 was used up by the first enabling, so nothing overrides the default of 7 this time.
    EXPECT_EQ(animator.GetInteger("Count"), 7);
}

TEST_F(AnimatorHelpersTest, ParametersSetBeforeThereIsAnAnimatorComeWithoutAnotherEnabling) {
    auto& other = engine::NewObject("other");
    auto& advanced = other.Add<AdvancedAnimator>();
    advanced.SetInteger("Count", 3);
    advanced.SetBool("IsVisible", true);
    // Frames pass without an animator, and the waiting values must not be lost in them.
    world.Frames(2);
    auto& late = other.Add<Animator>();
    late.SetGraph(animator.GetGraph());
    // One frame is enough for the component to find the new animator, without the object being
    // disabled and enabled again.
    world.Frames(1);
    EXPECT_EQ(late.GetInteger("Count"), 3);
}

TEST_F(AnimatorHelpersTest, ALayerIsResetAtOnce) {
    object.SetActive(true);
    animator.Play("Shown");
    // Makes Shown the current state. No advance follows the reset, so Hidden must be current as
    // soon as ResetLayer returns.
    animator.Advance(0);
    ResetLayer(animator, 0, StateHash("Hidden"));
    EXPECT_TRUE(IsIn("Hidden"));
}

TEST_F(AnimatorHelpersTest, EventsInDataSetParameters) {
    object.Add<AnimatorParameterController>();
    object.SetActive(true);
    // Each call carries one argument, so an integer takes two: the first stores the name, the
    // second sets 5 on it. Bools need one call, as the method itself tells the value.
    object.Call("SetParameterName", std::string("Count"));
    object.Call("SetInteger", 5.0);
    object.Call("EnableBool", std::string("IsVisible"));
    EXPECT_EQ(animator.GetInteger("Count"), 5);
    EXPECT_TRUE(animator.GetBool("IsVisible"));
    object.Call("DisableBool", std::string("IsVisible"));
    EXPECT_FALSE(animator.GetBool("IsVisible"));
}

TEST_F(AnimatorHelpersTest, DisablingTheResetStartsTheAnimatorAnew) {
    RecordedLog log;
    // Added after the animator, so it lies below it on the object.
    auto& behind = object.Add<AnimatorDisableReset>();
    object.SetActive(true);
    animator.SetBool("IsVisible", true);
    animator.Advance(0);
    EXPECT_TRUE(IsIn("Showing"));
    // Disabling only this component resets both the state and the parameters, and logs nothing.
    behind.SetEnabled(false);
    EXPECT_TRUE(IsIn("Hidden"));
    EXPECT_FALSE(animator.GetBool("IsVisible"));
    EXPECT_EQ(log.Take(), "");
    behind.SetEnabled(true);
    // Deactivating the whole object is different: here the order of the two components matters,
    // and the wrong one is logged.
    object.SetActive(false);
    EXPECT_THAT(log.Take(), testing::HasSubstr("must be placed over the animator"));
}

}
}
