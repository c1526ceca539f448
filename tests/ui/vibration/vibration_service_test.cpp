/*
 * Checks how vibrations are scheduled and which commands reach the device. They are registered
 * with duration, delay, strength and a callback; Pass moves the clock, and the fake device logs
 * what results. TakeCalls empties the log, so the next expectation sees only what is new.
 */
#include "ui/vibration/vibration_service.h"

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/core_services.h"
#include "app/services/game_options_service.h"
#include "app/services/timer_service.h"
#include "ui/vibration/fake_haptics.h"
#include "ui/vibration/vibrator.h"

namespace quintara::ui {
namespace {

using testing::ElementsAre;

class VibrationTest : public testing::Test {
protected:
    VibrationTest() { BindService(std::make_shared<app::GameOptionsService>("gameOptions")); }
    std::unique_ptr<engine::Haptics> Device(bool hasAmplitudeControl = true) {
        return std::make_unique<FakeHaptics>(calls, hasAmplitudeControl);
    }
    void Pass(float seconds) { core::GlobalContext::GetSignal<app::UnityUpdateSignal>().Dispatch(seconds); }
    HapticCalls TakeCalls() { return std::exchange(calls, {}); }

    StoringWorld world;
    std::shared_ptr<app::TimerService> timers = BindService(app::TimerService::Instance());
    HapticCalls calls;
};

TEST_F(VibrationTest, OneAtATimeDrivesTheDevice) {
    VibrationService service(Device());
    int finished = 0;
    // The duration includes the delay: 1 s with a delay of 0.5 s leaves 500 ms, and 0.5 s with a
    // delay of 1 s ends without having begun, but still calls back. A duration of -1 runs until
    // stopped. Strengths are scaled to 255 and cut off, so 0.5 gives 127.
    const auto constant = service.RegisterVibration(-1, 0, 1);
    service.RegisterVibration(1, 0.5f, 0.5f, [&] { ++finished; });
    service.RegisterVibration(0.5f, 1, 0.5f, [&] { ++finished; });  // over before it begins
    service.RegisterVibration(VibrationPresets::ChallengePopup);
    EXPECT_THAT(TakeCalls(), ElementsAre("start 255", "300 ms 76"));
    Pass(0.5f);
    EXPECT_EQ(finished, 1);
    EXPECT_THAT(TakeCalls(), ElementsAre("stop", "500 ms 127")) << "the weakest that is due comes next";
    Pass(0.5f);
    EXPECT_THAT(TakeCalls(), ElementsAre("stop", "start 255"));
    // An unknown handle is ignored.
    service.StopVibration({99});
    EXPECT_THAT(TakeCalls(), ElementsAre());
    service.StopVibration(constant);
    Pass(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("stop"));
}

TEST_F(VibrationTest, WhatCannotBeFeltIsRefused) {
    VibrationService service(Device());
    // The limit lies between 0.1 and 0.13; the stronger one gives 0.13 x 255, cut off to 33.
    service.RegisterVibration(1, 0, 0.1f);
    service.RegisterVibration(1, 0, 0.13f);
    EXPECT_THAT(TakeCalls(), ElementsAre("1000 ms 33"));
}

TEST_F(VibrationTest, CallbacksMayStopAndStartOthers) {
    VibrationService service(Device());
    VibrationHandle second;
    // Captures by reference, because the second handle is assigned only later. Both vibrations end
    // in the same update, yet the second may be reported only once, and the exception must neither
    // leave Pass nor undo the new vibration.
    service.RegisterVibration(1, 0, 0.5f, [&] {
        service.StopVibration(second, true);
        service.RegisterVibration(2, 0, 1);
        throw engine::Error("broken");
    });
    int stopped = 0;
    second = service.RegisterVibration(1, 0, 0.5f, [&] { ++stopped; });
    TakeCalls();
    Pass(1);
    EXPECT_EQ(stopped, 1);
    EXPECT_EQ(TakeCalls().back(), "2000 ms 255");
}

TEST_F(VibrationTest, ThePlayerCanSwitchItOff) {
    VibrationService service(Device());
    auto& signal = core::GlobalContext::GetSignal<ChangeVibrationSignal>();
    int finished = 0;
    service.RegisterVibration(-1, 0, 0.5f, [&] { ++finished; });
    // Still waiting for its delay, but switching off finishes it as well.
    service.RegisterVibration(-1, 9, 0.5f, [&] { ++finished; });
    signal.Dispatch(false);
    EXPECT_EQ(finished, 2);
    // Registered while switched off, this one is dropped and not kept for later: the log shows
    // nothing after the stop.
    service.RegisterVibration(0.1f);
    Pass(1);
    signal.Dispatch(true);
    Pass(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("start 127", "stop"));
}

TEST_F(VibrationTest, ADeviceWithoutStrengthsGivesPulses) {
    // The length decides the number of equal pulses; 339 and 340 mark the step from two to three.
    const struct { int millis, pulses; } cases[] = {{50, 2}, {300, 2}, {339, 2}, {340, 3}, {1000, 6}};
    const auto wait = [&] {
        // 150 steps of 0.02 s are 3 s, enough for the six pulses of the longest case.
        for (int step = 0; step < 150; ++step) Pass(0.02f);
    };
    for (const auto& c : cases) {
        Vibrator vibrator(Device(false));
        vibrator.Vibrate(c.millis, 255);
        vibrator.Vibrate(c.millis, 255);  // one at a time
        wait();
        EXPECT_THAT(TakeCalls(), testing::AllOf(testing::SizeIs(c.pulses), testing::Each("200 ms 255"))) << c.millis;
    }
    VibrationService service(Device(false));
    service.RegisterVibration(VibrationPresets::MatchStart);  // weaker becomes shorter
    wait();
    EXPECT_EQ(TakeCalls().size(), 2u);
}

}
}
