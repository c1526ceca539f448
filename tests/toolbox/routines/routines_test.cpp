/*
 * Routines are started on a component of a test world and driven by frames of fixed length, while
 * callbacks record what they are told. The tests cover timed helpers, waiting for a flag, a
 * service with a life of its own and a sequencer that plays its steps in turn. A routine runs up
 * to its first wait as soon as it is started, so a record read before the next frame already holds
 * the opening value.
 */
#include "toolbox/routines/routines.h"

#include <gmock/gmock.h>

#include "engine/scenes.h"
#include "engine/test_world.h"
#include "toolbox/routines/condition_definitions.h"
#include "toolbox/routines/executable.h"
#include "toolbox/routines/routine_sequencer.h"
#include "toolbox/routines/routine_service.h"

namespace quintara::toolbox {
namespace {

using engine::TimeSpan;
using testing::ElementsAre;
using testing::FloatEq;
using testing::Pair;

class RoutinesTest : public testing::Test {
protected:
    // One frame passes first, so no routine of a test starts in the very first frame of the world.
    RoutinesTest() { world.Frames(1, 0.2); }
    engine::RoutineHandle Start(engine::Routine routine) { return runner.StartRoutine(std::move(routine)); }

    TestWorld world;
    engine::Component& runner = engine::NewObject("runner").GetTransform();
};

TEST_F(RoutinesTest, ADurationBeginsWithZeroAndEndsExactly) {
    std::vector<std::pair<float, float>> told;
    const auto note = [&](float elapsed, float duration) { told.emplace_back(elapsed, duration); };
    Start(Routines::Duration(0.5f, note));
    EXPECT_THAT(told, ElementsAre(Pair(0, 0.5f)));
    // The third frame would reach 0.6 but is reported as 0.5, and the last two frames add nothing.
    world.Frames(5, 0.2);
    EXPECT_THAT(told,
                ElementsAre(Pair(0, 0.5f), Pair(FloatEq(0.2f), 0.5f), Pair(FloatEq(0.4f), 0.5f), Pair(0.5f, 0.5f)));
}

TEST_F(RoutinesTest, ProgressAlwaysEndsWithOne) {
    for (const float duration : {0.3f, 0.0f, -1.0f}) {
        std::vector<float> told;
        Start(Routines::Progress(duration, [&](float fraction) { told.push_back(fraction); }));
        world.Frames(3, 0.2);
        EXPECT_EQ(told.back(), 1);
        // At 0.3 the calls come at the start, at 0.2 and at the end. Without a positive duration
        // there is a single call, with 1.
        EXPECT_EQ(told.size(), duration > 0 ? 3u : 1u);
    }
}

TEST_F(RoutinesTest, LerpAppliesBothEnds) {
    std::vector<float> numbers;
    Start(Routines::Lerp(10.0f, 20.0f, 0.4f, [&](float value) { numbers.push_back(value); }));
    std::vector<int> steps;
    const auto step = [](int from, int to, float fraction) { return fraction < 1 ? from : to; };
    Start(Routines::Lerp(1, 2, 0.4f, step, [&](int value) { steps.push_back(value); }));
    world.Frames(3, 0.2);
    EXPECT_THAT(numbers, ElementsAre(10, FloatEq(15), 20));
    EXPECT_THAT(steps, ElementsAre(1, 1, 2));
}

struct Greeting : AExecutableComponent {
    static void Describe(engine::Description<Greeting>& d) { d.Base<AExecutableComponent>(); }
    void Execute() override { ++count; }
    int count = 0;
};

TEST_F(RoutinesTest, AuthoredEventsRunExecutables) {
    engine::Classes::Register<Greeting>();
    auto& greeting = runner.Object().Add<Greeting>();
    EXPECT_TRUE(runner.Object().Call("Execute"));
    EXPECT_EQ(greeting.count, 1);
}

TEST_F(RoutinesTest, InvokesAfterIntervals) {
    struct {
        int repeatCount;
        // Each count is taken before the next second runs, so the first shows what Start itself
        // did. The call at the start comes on top of the repeats: 3 repeats make 4 calls, and 0
        // repeats still make one.
        bool invokeAtStart;
        std::vector<int> countsPerSecond;
    } cases[] = {{3, true, {1, 2, 3, 4, 4}}, {3, false, {0, 1, 2, 3, 3}}, {0, true, {1, 1, 1, 1, 1}}};
    for (const auto& c : cases) {
        int count = 0;
        Start(Routines::RepeatedInvoke([&] { ++count; }, c.repeatCount, TimeSpan::FromSeconds(1), c.invokeAtStart));
        std::vector<int> counts;
        for (int i = 0; i < 5; ++i) {
            counts.push_back(count);
            world.Frames(4, 0.25);
        }
        EXPECT_EQ(counts, c.countsPerSecond);
    }
}

// The parameter is a copy kept by the coroutine, yet it sees the later SetValue, because copies of
// the reference share one value.
engine::Routine WaitUntilOpen(core::StructReference<bool> isOpen) { co_await WaitForBool(isOpen, true); }

TEST_F(RoutinesTest, WaitForAFlag) {
    core::StructReference<bool> isOpen = false;
    const auto routine = Start(WaitUntilOpen(isOpen));
    world.Frames(2);
    EXPECT_TRUE(routine.IsRunning());
    isOpen.SetValue(true);
    world.Frames(1);
    EXPECT_FALSE(routine.IsRunning());
}

TEST_F(RoutinesTest, TheServiceOutlivesScenesUntilItIsDisposed) {
    RoutineService service;
    int count = 0;
    const auto run = [&] {
        return service.StartRoutine(Routines::DelayedInvoke([&] { ++count; }, TimeSpan::FromSeconds(0.1)));
    };
    run();
    auto& scenes = engine::The<engine::SceneSystem>();
    scenes.Unload(scenes.ActiveScene());
    world.Frames(2, 0.1);
    EXPECT_EQ(count, 1);
    // This routine is still waiting when the service is disposed, so its count must not come.
    // Stopping its handle afterwards does no harm, but starting another routine throws.
    const auto routine = run();
    service.Dispose();
    world.Frames(2, 0.1);
    EXPECT_EQ(count, 1);
    service.StopRoutine(routine);
    EXPECT_THROW(run(), engine::NullReferenceError);
}

class RoutineSequencerTest : public RoutinesTest {
protected:
    RoutineSequencerTest() {
        for (const char name : {'a', 'b'}) {
            sequencer.AddToSequence(
                [this, name] { return Routines::Duration(0.2f, [this, name](float, float) { played += name; }); });
        }
        sequencer.SetFinishedCallback([this] { played += '!'; });
    }
    std::string Played(int frames) {
        world.Frames(frames, 0.2);
        // Hands over the record and empties it, so each call returns just what was added since the
        // last one. With 0 frames it reads without letting time pass.
        return std::exchange(played, {});
    }

    std::string played;
    RoutineSequencer& sequencer = engine::NewObject("sequencer").Add<RoutineSequencer>();
};

TEST_F(RoutineSequencerTest, PlaysInOrder) {
    sequencer.Play();
    EXPECT_TRUE(sequencer.IsPlaying());
    EXPECT_EQ(Played(3), "aabb!");
    EXPECT_FALSE(sequencer.IsPlaying());
    sequencer.ClearSequence();
    sequencer.Play();
    EXPECT_EQ(Played(0), "!");
}

TEST_F(RoutineSequencerTest, BeginsAnewStopsAndWaitsForItsObject) {
    sequencer.Play();
    sequencer.Play();
    // Both letters are openings: the second Play dropped the first run and began again.
    EXPECT_EQ(Played(0), "aa");
    sequencer.Stop();
    EXPECT_FALSE(sequencer.IsPlaying());
    EXPECT_EQ(Played(3), "");

    sequencer.Play();
    sequencer.Object().SetActive(false);
    EXPECT_FALSE(sequencer.IsPlaying());
    // The object is asleep, so this request is kept until it wakes. The single "a" below comes
    // from the Play before it fell asleep.
    sequencer.Play();
    EXPECT_EQ(Played(3), "a");
    sequencer.Object().SetActive(true);
    EXPECT_EQ(Played(3), "aabb!");
    sequencer.Object().SetActive(false);
    sequencer.Object().SetActive(true);
    // The kept request was used up by the last awakening, so waking again plays nothing.
    EXPECT_EQ(Played(3), "");

    sequencer.SetFinishedCallback([this] { sequencer.Play(); });
    sequencer.Play();
    Played(1);
    EXPECT_TRUE(sequencer.IsPlaying());
}

}
}
