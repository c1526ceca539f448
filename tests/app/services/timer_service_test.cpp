/*
 * Tests the two timer services by sending frames of chosen length through UnityUpdateSignal.
 * TimerService adds up the frame times, while RealtimeTimerService reads the clock and tells its
 * listeners how many whole seconds went by. Callbacks write their names into a list that Pass
 * empties first, so each expectation covers a single frame.
 */
#include "app/services/timer_service.h"

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/core_services.h"

namespace quintara::app {
namespace {

using testing::ElementsAre;

class TimerTest : public testing::Test {
protected:
    void Pass(float seconds) {
        called.clear();
        core::GlobalContext::GetSignal<UnityUpdateSignal>().Dispatch(seconds);
    }
    std::function<void()> Call(std::string name) {
        // The name is copied into the callback, but the list belongs to the fixture, which
        // therefore has to outlive the timer.
        return [this, name] { called.push_back(name); };
    }

    TestWorld world;
    std::shared_ptr<TimerService> timers = BindService(TimerService::Instance());
    std::vector<std::string> called;
};

TEST_F(TimerTest, CallsOnceAFrameAndMakesUpForLongFramesWhenExact) {
    const struct {
        bool exactDelay;
        // Frames end at 0.375, 0.75, 1.125, 1.5 and so on. Exact timers are due at 0.5, 1, 1.5, 2,
        // 2.5 and 3, which falls in frames 2, 3, 4, 6, 7 and 8. The others count anew from the
        // frame of the call: called at 0.75, they are due at 1.25 and run at 1.5.
        std::vector<int> frames;
    } cases[] = {{true, {2, 3, 4, 6, 7, 8}}, {false, {2, 4, 6, 8}}};
    for (const auto& c : cases) {
        std::vector<int> frames;
        int frame = 0;
        const auto timer = timers->AddTimer([&] { frames.push_back(frame); }, 0.5f, true, -1, c.exactDelay);
        while (++frame <= 8) Pass(0.375f);
        // The callback refers to locals of this loop, so the timer must be gone before they are.
        timers->RemoveTimer(timer);
        EXPECT_EQ(frames, c.frames) << c.exactDelay;
    }
}

TEST_F(TimerTest, KeepsTheOrderOfAddingAndHoldsChangesForTheNextFrame) {
    TimerHandle last;
    timers->AddTimer(Call("late"), 2);
    timers->AddTimer(
        [&] {
            called.push_back("change");
            // Captured by reference, because the handle is assigned only after this callback has
            // been added.
            timers->RemoveTimer(last);
            timers->AddTimer(Call("new"), 0);
        },
        1);
    last = timers->AddTimer(Call("removed"), 1, true);
    Pass(3);
    // All three are due in this one long frame and run in the order of adding, not of their
    // delays. The removed timer is still called, while the new one waits although its delay is 0.
    EXPECT_THAT(called, ElementsAre("late", "change", "removed"));
    Pass(3);
    EXPECT_THAT(called, ElementsAre("new"));
}

TEST_F(TimerTest, AFailedOrForgottenCallbackIsNotCalledAgain) {
    struct Owner : engine::Living {};
    auto owner = std::make_unique<Owner>();
    // Tied to the owner, so the timer falls silent once the owner is destroyed, with no call to
    // RemoveTimer.
    timers->AddTimer(engine::Bind(owner.get(), Call("owned")), 0, true);
    timers->AddTimer(
        [&] {
            called.push_back("fails");
            throw engine::Error("broken");
        },
        0, true);
    timers->AddTimer(Call("other"), 0, true);
    Pass(1);
    // The exception does not reach the dispatch, nor does it keep the next timer from running. It
    // does end the failed timer, although that one repeats.
    EXPECT_THAT(called, ElementsAre("owned", "fails", "other"));
    owner.reset();
    Pass(1);
    EXPECT_THAT(called, ElementsAre("other"));
}

TEST_F(TimerTest, GivesNoHandleForWhatCannotRun) {
    EXPECT_FALSE(timers->AddTimer(nullptr, 1));
    EXPECT_FALSE(timers->AddTimer([] {}, -1));
    timers->RemoveTimer({});
    // The refused timers used up no number, and removing an empty handle did no harm.
    EXPECT_EQ(timers->AddTimer([] {}, 1).id, 1);
}

TEST_F(TimerTest, KeepsTimeForDays) {
    // Around 300,000 a float moves in steps of 0.03125, so each frame of 1/60 second would be
    // rounded up to that. The 100 seconds below would then pass as 187.5 and give about 1875 ticks
    // instead of 1000.
    Pass(300'000);
    int ticks = 0;
    timers->AddTimer([&] { ++ticks; }, 0.1f, true, -1, true);
    for (int frame = 0; frame < 6000; ++frame) Pass(1 / 60.0f);
    EXPECT_NEAR(ticks, 1000, 1);
}

class RealtimeTimerTest : public TimerTest {
protected:
    void SetClock(double seconds) {
        engine::The<engine::Clock>().SetUtcNow(start + engine::TimeSpan::FromSeconds(seconds));
    }

    struct Listener : engine::Living {
        void OnSeconds(float seconds) { heard.push_back(seconds); }
        std::vector<float> heard;
    };

    // Read after the base fixture has built the world, whose clock it asks. SetClock counts from
    // this moment, so its values are absolute and do not add up.
    engine::DateTime start = engine::The<engine::Clock>().UtcNow();
    RealtimeTimerService realtime;
};

TEST_F(RealtimeTimerTest, CountsTheTimeInTheBackgroundAndWaitsOutAClockThatWasSetBack) {
    Listener listener;
    // Comes first and throws each time it is called; the listener after it must still be told.
    realtime.AddListener([](float) { throw engine::Error("broken"); });
    realtime.AddListener(engine::Bind<&Listener::OnSeconds>(&listener));
    // Added twice on purpose: each step is heard once.
    realtime.AddListener(engine::Bind<&Listener::OnSeconds>(&listener));
    engine::The<engine::Clock>().SetTimeZone(engine::TimeSpan::FromHours(2));  // a change of the time zone adds no time
    for (const double clock : {1.0, 3601.0, 3601.9, 100.0, 3601.0, 3603.5, 3604.0}) {
        SetClock(clock);
        Pass(0.02f);
    }
    // At 3601.9 no whole second is complete. Back at 100 the last counted moment stays at 3601, so
    // nothing is heard until the clock has passed it. Then 3603.5 gives 2 and keeps the half,
    // which 3604 completes to 1.
    EXPECT_THAT(listener.heard, ElementsAre(1, 3600, 2, 1));

    // A newly made binding removes the old one, so bindings are matched by object and method. One
    // removal undoes both calls of AddListener.
    realtime.RemoveListener(engine::Bind<&Listener::OnSeconds>(&listener));
    SetClock(4000);
    Pass(1);
    EXPECT_EQ(listener.heard.size(), 4u);
}

}
}
