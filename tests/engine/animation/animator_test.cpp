/*
 * Tests animators on small JSON graphs by comparing a trace of what they report with the expected
 * text. Make writes a graph with one layer, loads it and gives it to a new object; from then on a
 * tracer adds each state entered or left, and a Lamp adds the calls made by clips. Time passes
 * through Advance for one animator or through frames for the whole world. Taken returns the trace
 * and empties it. Trace and hook are globals, since the tracer is created from data by its type
 * name, and each test begins with both cleared.
 */
#include "engine/animation/animator.h"

#include <gmock/gmock.h>

#include <cfloat>
#include <limits>

#include "engine/animation/clip_player.h"
#include "engine/log.h"
#include "engine/recorded_log.h"
#include "engine/scene_object.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::engine {
namespace {

using testing::HasSubstr;

std::string animatorTrace;
std::function<void(Animator&, const std::string&)> whenReported;

// Logs "+Show" and "-Show", and runs the test's code inside of these callbacks.
class ReportTracer : public StateBehaviour {
public:
    static void Describe(Description<ReportTracer>& d) { d.Base<StateBehaviour>(); }
    void OnStateEntered(Animator& animator, const AnimatorState& state, int) const override {
        Note(animator, "+" + state.name);
    }
    void OnStateLeft(Animator& animator, const AnimatorState& state, int) const override {
        Note(animator, "-" + state.name);
    }

private:
    // The text is added before the hook runs, so whatever a nested Advance reports comes after it.
    static void Note(Animator& animator, const std::string& what) {
        animatorTrace += what + " ";
        if (whenReported) whenReported(animator, what);
    }
};

class Lamp : public Component {
public:
    // Curves and clip events use the names given here, such as "Lamp.color.a" and "Flash".
    static void Describe(Description<Lamp>& d) {
        d.Base<Component>()
            .Field<&Lamp::color>("color")
            .Field<&Lamp::level>("level")
            .Call<&Lamp::Flash>("Flash")
            .Call<&Lamp::Name>("Name");
    }
    void Flash(int number) { animatorTrace += "flash" + std::to_string(number) + " "; }
    void Name(const std::string& name) { animatorTrace += name + " "; }
    void OnFieldsSet() override { ++changes; }

    Color color;
    int level = 0;
    int changes = 0;
};

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        Classes::Register<ReportTracer, Lamp>();
        animatorTrace.clear();
        whenReported = nullptr;
    }

    // The text is what stands in the one layer.
    Animator& Make(const std::string& layer, const std::string& parameters = "") {
        // The number keeps a graph from being taken for one loaded earlier under the same name.
        // The test of broken graphs also looks for this name in the error text.
        const std::string name = "graph" + std::to_string(++graphs);
        assets.Write(name + ".json",
                     R"({"type": "AnimatorGraph", "behaviours": [{"type": "ReportTracer"}], "parameters": {)" +
                         parameters + R"(}, "layers": [{)" + layer + "}]}");
        auto& animator = NewObject("o").Add<Animator>();
        animator.SetGraph(&The<Assets>().Load<AnimatorGraph>(name));
        return animator;
    }
    static std::string Taken() { return std::exchange(animatorTrace, {}); }

    TestWorld world;
    TestAssets assets;
    int graphs = 0;
};

// The smallest float above 0: time does pass, but too little to bring a clip nearer to its end.
constexpr float least = std::numeric_limits<float>::denorm_min();

// A and B last 0.5 each, C has no clip and so no length, and D has no way out. A long enough step
// therefore ends in D.
const char* const chain = R"("states": [
    {"name": "A", "clip": {"length": 0.5}, "transitions": [{"to": "B"}]},
    {"name": "B", "clip": {"length": 0.5}, "transitions": [{"to": "C"}]},
    {"name": "C", "transitions": [{"to": "D"}]},
    {"name": "D", "clip": {"length": 0.5}}])";

TEST_F(AnimatorTest, OneAdvanceGoesAsFarAsItsTimeSays) {
    // The step of 0.2 crosses the end of A at 0.5, and 10 runs through to D. FLT_MAX does not act
    // as a very long time: it ends the current state and stops in B.
    struct {
        std::vector<float> steps;
        std::string states;
    } cases[] = {
        {{0, least, 0}, "+A "},      {{0.4f}, "+A "},
        {{0.4f, 0.2f}, "+A -A +B "}, {{10}, "+A -A +B -B +C -C +D "},
        {{FLT_MAX}, "+A -A +B "},    {{FLT_MAX, 0, FLT_MAX, least}, "+A -A +B -B +C -C +D "},
    };
    for (const auto& c : cases) {
        Animator& animator = Make(chain);
        // The first state is current as soon as the graph is set, but its entry is reported only
        // by the first advance.
        EXPECT_EQ(animator.CurrentStateHash(), StateHash("A"));
        for (const float step : c.steps) animator.Advance(step);
        EXPECT_EQ(Taken(), c.states) << c.steps[0];
        // Otherwise the animators of these cases would also move and report in the frames below.
        Destroy(&animator.Object());
    }
    Make(chain);
    std::string frames;
    for (int i = 0; i < 5; ++i) {
        // A frame goes less far than Advance does: even with a time of 3, which outlasts all the
        // clips, it makes one switch.
        world.Frames(1, 3);
        frames += Taken() + "| ";
    }
    EXPECT_EQ(frames, "+A -A +B | -B +C | -C +D | | | ");
}

TEST_F(AnimatorTest, StatesWithoutLengthThatLeadInACircleEndALongStep) {
    RecordedLog log;
    // Neither state uses up time, so following the transitions would never end. The step has to
    // give up and log the circle.
    Make(R"("states": [{"name": "A", "transitions": [{"to": "B"}]}, {"name": "B", "transitions": [{"to": "A"}]}])")
        .Advance(1);
    EXPECT_THAT(log.Take(), HasSubstr("circle"));
}

TEST_F(AnimatorTest, ParametersOpenTransitions) {
    Animator& animator = Make(R"("states": [
            {"name": "Hidden", "transitions": [{"to": "Shown", "when": "IsVisible and not IsLocked and Loops >= 2"}]},
            {"name": "Shown", "transitions": [{"to": "Hidden", "when": "not IsVisible"}]},
            {"name": "Hit", "clip": {"length": 1}, "transitions": [{"to": "Shown"}]}],
        "anyState": [{"to": "Hit", "when": "Hit and IsVisible"}])",
                              R"("IsVisible": false, "IsLocked": true, "Loops": 1, "Hit": "trigger")");
    // Setters only store a value. The trace must be empty right after them, and the transitions
    // open in the frames that follow.
    const auto after = [&](const auto& set) {
        set();
        EXPECT_EQ(Taken(), "") << "inside the setter";
        world.Frames(3);
        return Taken();
    };
    EXPECT_EQ(after([] {}), "+Hidden ");
    EXPECT_EQ(after([&] { animator.SetBool("IsVisible", true); }), "");
    EXPECT_EQ(after([&] { animator.SetBool("IsLocked", false); }), "");
    // The last of three requirements: visible and unlocked were set before, and Loops now reaches
    // 2.
    EXPECT_EQ(after([&] { animator.SetInteger("Loops", 2); }), "-Hidden +Shown ");
    EXPECT_EQ(after([&] { animator.SetTrigger("Hit"); }), "-Shown +Hit ");
    // The transition from any state also starts at Hit itself, so a second trigger enters it anew.
    EXPECT_EQ(after([&] { animator.SetTrigger("Hit"); }), "-Hit +Hit ");
    // The way from Hit to Shown has no condition and waits for the end of the clip, which lasts 1.
    animator.Advance(1);
    EXPECT_EQ(Taken(), "-Hit +Shown ");
    // Reset before an animator update sees it, the trigger has no effect.
    EXPECT_EQ(after([&] { animator.SetTrigger("Hit"), animator.ResetTrigger("Hit"); }), "");
    EXPECT_EQ(after([&] { animator.SetBool("IsVisible", false); }), "-Shown +Hidden ");
    EXPECT_EQ(after([&] { animator.SetTrigger("Hit"); }), "");  // kept until it can be used
    EXPECT_EQ(after([&] { animator.SetBool("IsVisible", true); }), "-Hidden +Hit ");
    // A trigger reads as false once a transition has used it.
    EXPECT_FALSE(animator.GetBool("Hit"));
    // Unknown names neither throw nor change the state.
    animator.SetBool("Unknown", true);
    animator.Play("Unknown");
    world.Frames(1);
    EXPECT_EQ(Taken(), "");
}

TEST_F(AnimatorTest, APlayedStateStartsWhereToldAndEndsInTheFrameAfter) {
    Animator& animator = Make(chain);
    animator.Play("B", 0, 0.999f);
    // Play waits for the next update as well. The trace below begins with "+B", so A is never
    // reported, not even as left.
    EXPECT_EQ(animator.CurrentStateHash(), StateHash("A"));
    world.Frames(1);
    EXPECT_EQ(Taken(), "+B ");
    world.Frames(1);
    EXPECT_EQ(Taken(), "-B +C ");
    // Screens skip an animation in this way.
    animator.Play("A", 0, 0.999f);
    // Enters A near its end without moving on, so that the next step has a state to finish.
    animator.Advance(0);
    animator.Advance(FLT_MAX);
    EXPECT_EQ(Taken(), "-C +A -A +B ");
}

// Emotes do this: they count their loops in the callback, and start the next loop there.
TEST_F(AnimatorTest, ReportsMayAdvanceTheAnimatorAgain) {
    Animator& animator = Make(R"("states": [
            {"name": "Hidden", "transitions": [{"to": "Idle", "when": "Show"}]},
            {"name": "Idle", "clip": {"length": 0.2, "loops": true}, "transitions": [
                {"to": "Loop", "when": "Loops > 0", "atEnd": true}, {"to": "Finish", "when": "Loops <= 0", "atEnd": true}]},
            {"name": "Loop"}, {"name": "Finish"},
            {"name": "Hide", "clip": {"length": 0.1}, "transitions": [{"to": "Hidden"}]}])",
                              R"("Loops": 2, "Show": "trigger")");
    // Each "+Loop" takes one from Loops and plays Idle again from inside the report. Starting at
    // 2, the first pass leaves 1 and the second 0, so Idle runs three times before Finish is
    // chosen. The trigger is used up by then, and the animator stays in Hidden.
    whenReported = [](Animator& self, const std::string& what) {
        if (what == "+Loop") {
            self.SetInteger("Loops", self.GetInteger("Loops") - 1);
            self.Play("Idle");
            self.Advance(0);
        } else if (what == "+Finish") {
            self.Play("Hide");
            self.Advance(0);
        }
    };
    animator.SetTrigger("Show");
    world.Frames(60);
    EXPECT_EQ(Taken(),
              "+Hidden -Hidden +Idle -Idle +Loop -Loop +Idle -Idle +Loop -Loop +Idle -Idle +Finish "
              "-Finish +Hide -Hide +Hidden ");
}

TEST_F(AnimatorTest, EveryListenerHearsTheStatesInTheirOrder) {
    Animator& animator = Make(R"("states": [{"name": "A", "behaviours": [{"type": "ReportTracer"}]}, {"name": "B"}])");
    // A has two listeners, the graph's and its own. The first one moves on to B while the second
    // has yet to hear of A, and still both must hear "+A" before either hears "-A". B has only the
    // graph's listener.
    whenReported = [](Animator& self, const std::string& what) {
        if (what != "+A") return;
        whenReported = nullptr;
        self.Play("B");
        self.Advance(0);
    };
    animator.Advance(0);
    EXPECT_EQ(Taken(), "+A +A -A -A +B ");
}

// A screen would otherwise show its raw template for a frame.
TEST_F(AnimatorTest, WhatAReportCreatesEntersItsFirstStateInTheSameFrame) {
    Make(R"("states": [{"name": "A"}])");
    whenReported = [this](Animator&, const std::string&) {
        whenReported = nullptr;
        Make(R"("states": [{"name": "B"}])");
    };
    // One frame has to do for both: the second animator is created in the middle of it and must
    // still report its state.
    world.Frames(1);
    EXPECT_EQ(Taken(), "+A +B ");
}

TEST_F(AnimatorTest, ReportsMayEndTheAnimator) {
    // The hook acts on "-A", halfway through the switch to B. A disabled animator has B still to
    // report when it resumes, while a deactivated one begins again at A. Without a graph or an
    // animator nothing follows. An exception does not leave Advance, nor does it stop the switch.
    struct {
        void (*act)(Animator&);
        std::string now;
        std::string later;  // after it is activated and enabled again
    } cases[] = {
        {[](Animator& self) { self.SetEnabled(false); }, "+A -A ", "+B -B +C -C +D "},
        {[](Animator& self) { self.Object().SetActive(false); }, "+A -A ", "+A -A +B -B +C -C +D "},
        {[](Animator& self) { self.SetGraph(nullptr); }, "+A -A ", ""},
        {[](Animator& self) { Destroy(&self.Object()); }, "+A -A ", ""},
        {[](Animator& self) { Destroy(&self); }, "+A -A ", ""},
        {[](Animator&) { throw Error("broken"); }, "+A -A +B ", "-B +C -C +D "},
    };
    for (const auto& c : cases) {
        // Some cases destroy the animator. The reference then tests as false, and the second half
        // is skipped.
        const Ref<Animator> animator = &Make(chain);
        whenReported = [&](Animator& self, const std::string& what) {
            if (what != "-A") return;
            whenReported = nullptr;
            c.act(self);
        };
        animator->Advance(0.6f);
        EXPECT_EQ(Taken(), c.now);
        // A frame without time shows that a stopped animator stays silent, and that a running one
        // has nothing left to report.
        world.Frames(1, 0);
        EXPECT_EQ(Taken(), "");
        if (animator) {
            animator->Object().SetActive(true);
            animator->SetEnabled(true);
            animator->Advance(10);
        }
        EXPECT_EQ(Taken(), c.later);
    }
}

TEST_F(AnimatorTest, DeactivatingBeginsAnewAndKeepsWhatWasJustSet) {
    Animator& animator = Make(R"("states": [{"name": "A", "transitions": [{"to": "B", "when": "Go"}]}, {"name": "B"}])",
                              R"("Go": false, "Old": 1, "New": 1)");
    animator.SetBool("Go", true);
    animator.SetInteger("Old", 2);
    world.Frames(2);
    EXPECT_EQ(Taken(), "+A -A +B ");
    // No update comes between this and the deactivation, so the value is kept. Go and Old were set
    // before two frames and fall back to false and 1, which is why only A is entered afterwards.
    animator.SetInteger("New", 2);
    animator.Object().SetActive(false);
    EXPECT_FALSE(animator.IsInitialized());
    // An inactive animator ignores the time, so this adds nothing to the trace.
    animator.Advance(1);
    animator.Object().SetActive(true);
    world.Frames(2);
    EXPECT_EQ(Taken(), "+A ");
    EXPECT_EQ(animator.GetInteger("Old"), 1);
    EXPECT_EQ(animator.GetInteger("New"), 2);
    animator.Object().SetActive(false);
    // A value set while the object is inactive also survives the activation, and opens the way to
    // B.
    animator.SetBool("Go", true);
    animator.Object().SetActive(true);
    world.Frames(2);
    EXPECT_EQ(Taken(), "+A -A +B ");
    // Unlike deactivating, this is a plain return to the values in the graph.
    animator.Rebind();
    EXPECT_FALSE(animator.GetBool("Go"));
}

TEST_F(AnimatorTest, StatesMoveWhatTheyNameAndGiveItBack) {
    Animator& animator = Make(R"("states": [
        {"name": "Hidden", "clip": {"curves": {"Panel:scale": 0, "Panel/Lamp:active": false}}, "transitions": [{"to": "Show", "when": "Show"}]},
        {"name": "Show", "clip": {"curves": {"Panel:scale": [[0, 0, 2, 2], [0.5, 1, 2, 2]], "Panel/Lamp:Lamp.color.a": 0.5, "Panel/Lamp:Lamp.level": 3, "rotation": 90}},
         "transitions": [{"to": "Shown", "fade": 0.5}]},
        {"name": "Shown"}])",
                              R"("Show": "trigger")");
    Transform& panel = NewObject("Panel", &animator.Object()).GetTransform();
    Lamp& lamp = NewObject("Lamp", &panel.Object()).Add<Lamp>();
    panel.SetLocalScale({-1, 2, 1});
    animator.Advance(0);
    EXPECT_EQ(panel.LossyScale().x, 0);
    EXPECT_FALSE(lamp.Object().IsActive());

    // A copy of a hidden object can be shown.
    Animator& copy = Instantiate(animator);
    // The copy has the panel's own scale, not the 0 that the Hidden state puts on the original at
    // this moment.
    EXPECT_EQ(copy.Object().Find("Panel")->GetTransform().LocalScale(), (Vector3{-1, 2, 1}));
    copy.Play("Shown");
    copy.Advance(0);
    EXPECT_TRUE(copy.Object().Find("Panel/Lamp")->IsActive());

    animator.SetTrigger("Show");
    animator.Advance(0.25f);
    // At 0.25 the curve is halfway between its keys, 0 at time 0 and 1 at time 0.5.
    EXPECT_FLOAT_EQ(panel.LossyScale().x, 0.5f);
    // Show does not name the lamp's active flag, so the value from before Hidden is back.
    EXPECT_TRUE(lamp.Object().IsActive());
    EXPECT_EQ(lamp.color, (Color{1, 1, 1, 0.5f}));
    EXPECT_EQ(lamp.level, 3);
    EXPECT_GT(lamp.changes, 0);
    // A turn by 90 takes the up direction from (0, 1) to (-1, 0).
    EXPECT_NEAR(animator.GetTransform().Up().x, -1, 1e-5f);
    // Show is now at 0.625. Its curves end at 0.5, so 0.125 of the fade of 0.5 has passed, a
    // quarter. The alpha goes from 0.5 towards its own value of 1: 0.5 + 0.25 * 0.5 = 0.625.
    animator.Advance(0.375f);
    EXPECT_TRUE(animator.IsInTransition());
    EXPECT_FLOAT_EQ(lamp.color.a, 0.625f);
    // Completes the fade. Shown names nothing, so each value that was moved is back at what it was
    // before.
    world.Frames(1, 1);
    EXPECT_FALSE(animator.IsInTransition());
    EXPECT_EQ(panel.LocalScale(), (Vector3{-1, 2, 1}));
    EXPECT_EQ(lamp.color.a, 1);
    EXPECT_EQ(lamp.level, 0);
    EXPECT_NEAR(animator.GetTransform().Up().x, 0, 1e-5f);
    lamp.color.a = 0.25f;  // no state moves it now
    world.Frames(2);
    EXPECT_EQ(lamp.color.a, 0.25f);
}

TEST_F(AnimatorTest, ClipsCallOperationsAtTheirTime) {
    Animator& animator = Make(R"("states": [
        {"name": "A", "speedParameter": "Speed", "clip": {"length": 1, "loops": true, "events": [
            {"time": 0, "call": "Flash", "number": 1}, {"time": 0.5, "call": "Name", "text": "half"}, {"time": 1, "call": "Flash", "number": 2}]}}])",
                              R"("Speed": 1.0)");
    animator.Object().Add<Lamp>();
    // The steps add up to 0, 0.4, 0.6, 1.1, 1.3 and 1001.8. Crossing 1 calls the event at the end
    // and then the one at the start of the next loop. The last step finishes the running loop with
    // "half" and "flash2", skips the loops between, and plays the last one up to 0.8 with "flash1"
    // and "half".
    struct {
        float step;
        std::string events;
    } cases[] = {
        {0, "+A flash1 "}, {0.4f, ""},
        {0.2f, "half "},   {0.5f, "flash2 flash1 "},
        {0.2f, ""},        {1000.5f, "half flash2 flash1 half "},  // not once for each of a thousand loops
    };
    for (const auto& c : cases) {
        animator.Advance(c.step);
        EXPECT_EQ(Taken(), c.events) << c.step;
    }
    animator.SetFloat("Speed", 0.5f);
    // At half speed the clip of length 1 takes 2.
    EXPECT_EQ(animator.CurrentStateLength(), 2);
    animator.Play("A", 0, 0.5f);
    // Starts at 0.5 and, at half speed, reaches 0.75. The event that lies exactly on the starting
    // point is called, the one at the end is not yet due.
    animator.Advance(0.5f);
    EXPECT_EQ(Taken(), "-A +A half ");
    animator.SetFiresEvents(false);
    // Goes from 0.75 past the end of the loop, where both Flash events would have been called.
    animator.Advance(1);
    EXPECT_EQ(Taken(), "");
}

TEST_F(AnimatorTest, ClipsAreSharedAndReplacedByName) {
    assets.Write("long.json", R"({"type": "AnimationClip", "length": 3})");
    Animator& animator =
        Make(R"("states": [{"name": "A", "clip": {"name": "Idle", "length": 1}}, {"name": "B", "clip": "long"}])");
    EXPECT_EQ(animator.FindClip("Idle")->length, 1);
    // The clip from the file is found by the name of the state that plays it, while the one above
    // is found by its own name.
    EXPECT_EQ(animator.FindClip("B")->length, 3);
    EXPECT_EQ(animator.FindClip("C"), nullptr);
    animator.ReplaceClip("Idle", animator.FindClip("B"));
    // The state that is already current takes on the new clip's length.
    EXPECT_EQ(animator.CurrentStateLength(), 3);
}

TEST_F(AnimatorTest, APlayerNeedsNoGraph) {
    assets.Write("player.json",
                 R"({"components": [{"type": "ClipPlayer", "clip": {"curves": {"scale": [[0, 2], [1, 2]]}},
        "clips": {"countUp": {"curves": {"scale": [[0, 3], [1, 3]]}}}}]})");
    auto& player = *Instantiate(The<Assets>().LoadTemplate("player")).Get<ClipPlayer>();
    // Runs a frame first, because a change of clip shows in the scale only after the player has
    // been updated.
    const auto scale = [&] {
        world.Frames(1);
        return player.GetTransform().LocalScale().x;
    };
    EXPECT_EQ(scale(), 2);
    player.Play("countUp");
    EXPECT_EQ(scale(), 3);
    player.Stop();
    // With no clip playing, the object has its own scale of 1 again. Play without a name then
    // returns to the component's main clip.
    EXPECT_EQ(scale(), 1);
    player.Play();
    EXPECT_EQ(scale(), 2);
}

TEST_F(AnimatorTest, BrokenGraphsNameTheirFault) {
    struct {
        const char* layer;
        const char* error;
    } cases[] = {
        {R"("states": [])", "there is no state in a layer"},
        {R"("states": [{"name": "A"}, {"name": "A"}])", "there are two states 'A'"},
        {R"("states": [{"name": "A", "transitions": [{"to": "B"}]}])", "leads to the unknown state 'B'"},
        {R"("states": [{"name": "A", "transitions": [{"to": "A", "when": "X"}]}])", "tests the unknown parameter 'X'"},
        {R"("states": [{"name": "A", "transitions": [{"to": "A", "when": "P and"}]}])", "when: ends too early"},
        {R"("states": [{"name": "A", "transitions": [{"to": "A", "when": "P = 1"}]}])", "instead of '='"},
        {R"("states": [{"name": "A", "transitions": [{"to": "A", "when": "P > x"}]}])", "'>' needs a number"},
        {R"("states": [{"name": "A", "transitions": [{"to": "A", "when": "not P > 1"}]}])", "instead of '>'"},
        {R"("states": [{"name": "A"}], "anyState": [{"to": "A"}])", "from any state tests nothing"},
    };
    for (const auto& c : cases) {
        try {
            // P exists in each graph, so that a condition on it fails for its wording and not for
            // an unknown parameter. The faults must show up here already, before any time passes.
            Make(c.layer, R"("P": 1)");
            ADD_FAILURE() << c.layer;
        } catch (const DataError& error) {
            EXPECT_THAT(error.what(), HasSubstr(c.error));
            EXPECT_THAT(error.what(), HasSubstr("graph"));
        }
    }
}

}
}
