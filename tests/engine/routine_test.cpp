/*
 * Tests routines, coroutines that a component starts and that go on frame by frame. The screen's
 * coroutines append words to `log`, and the fixture runs frames of 0.1 seconds and takes the log,
 * so that a test reads as a list of what was said by when. A routine runs to its first wait inside
 * StartRoutine, before a frame has passed.
 */
#include "engine/routine.h"

#include <gtest/gtest.h>

#include "engine/error.h"
#include "engine/scene_object.h"
#include "engine/test_world.h"

namespace quintara::engine {
namespace {

class WaitingScreen : public Component {
public:
    static void Describe(Description<WaitingScreen>&) {}

    std::string log;
    RoutineHandle current;
    bool isOpen = false;

    // The name is taken by value: a coroutine keeps its own copy of it across the waits, where a
    // reference could outlive its string.
    Routine Steps(std::string name, int frames) {
        for (int i = 0; i < frames; ++i) {
            log += name + std::to_string(i) + " ";
            co_await NextFrame();
        }
        log += name + "! ";
    }
    Routine WaitsForSteps(int frames) {
        current = StartRoutine(Steps("child", frames));
        co_await Finished(current);
        log += "parent ";
    }
    Routine StopsAll() {
        // Lives in the coroutine's own state, so reading it after StopAllRoutines shows that state
        // to be still there.
        const std::string own(100, 'x');
        co_await NextFrame();
        StopAllRoutines();
        log += own.substr(0, 1) + " ";  // runs on to the next wait
        StartRoutine(Steps("next", 0));
        co_await NextFrame();
        log += "never ";
    }
    Routine Throws() {
        co_await NextFrame();
        throw Error("broken");
    }
    Routine Catches() {
        try {
            co_await Finished(StartRoutine(Throws()));
        } catch (const Error& error) {
            log += error.what();
        }
    }
    Routine Waits() {
        co_await Seconds(0.25f);
        log += "time ";
        const auto open = [this] { return isOpen; };
        co_await Until(open);
        log += "open ";
        co_await EndOfFrame();
        log += "drawn ";
    }
};

class RoutineTest : public testing::Test {
protected:
    std::string AfterFrames(int count) {
        world.Frames(count, 0.1);
        return std::exchange(screen.log, {});
    }
    TestWorld world;
    WaitingScreen& screen = NewObject("screen").Add<WaitingScreen>();
};

TEST_F(RoutineTest, StepsOnceAFrameFromTheStartOn) {
    screen.StartRoutine(screen.Steps("a", 2));
    EXPECT_EQ(screen.log, "a0 ");
    EXPECT_EQ(AfterFrames(1), "a0 a1 ");
    EXPECT_EQ(AfterFrames(2), "a! ");
}

TEST_F(RoutineTest, WaitsForOthersUnlessTheyAreStopped) {
    screen.StartRoutine(screen.WaitsForSteps(0));
    EXPECT_EQ(std::exchange(screen.log, {}), "child! parent ") << "what ends at once costs no frame";
    screen.StartRoutine(screen.WaitsForSteps(1));
    EXPECT_EQ(AfterFrames(1), "child0 child! parent ");
    screen.StartRoutine(screen.WaitsForSteps(1));
    screen.StopRoutine(screen.current);
    // Stopping the child does not count as its finish: the parent's word stays out for all three
    // frames.
    EXPECT_EQ(AfterFrames(3), "child0 ");
    screen.StartRoutine(screen.Catches());
    // The child throws after one frame, and the exception comes out of the parent's wait.
    EXPECT_EQ(AfterFrames(1), "broken");
}

TEST_F(RoutineTest, MayStopItself) {
    screen.StartRoutine(screen.StopsAll());
    EXPECT_EQ(AfterFrames(3), "x next! ");
}

TEST_F(RoutineTest, WaitsForTimeTestsAndTheEndOfAFrame) {
    screen.StartRoutine(screen.Waits());
    // Two frames make 0.2 seconds, short of 0.25; the third, at 0.3, ends the wait.
    EXPECT_EQ(AfterFrames(2), "");
    EXPECT_EQ(AfterFrames(3), "time ");
    screen.isOpen = true;
    EXPECT_EQ(AfterFrames(1), "open drawn ");
}

TEST_F(RoutineTest, EndsWithItsObject) {
    const auto run = [&] { return screen.StartRoutine(screen.Steps("a", 9)); };
    auto routine = run();
    screen.SetEnabled(false);
    // Disabling the component leaves the routine running, deactivating the object ends it, and an
    // inactive object starts none.
    EXPECT_TRUE(routine.IsRunning());
    screen.Object().SetActive(false);
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_FALSE(run());
    screen.Object().SetActive(true);
    routine = run();
    Destroy(&screen.Object());
    world.Frames(1);
    EXPECT_FALSE(routine.IsRunning());
}

}
}
