/*
 * Stands in for the vibration motor and turns each command into a short text such as "300 ms 76",
 * which tests compare in order. The log lies outside, so it can still be read when the device has
 * passed to its owner.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/audio/haptics.h"
#include "engine/text.h"

namespace quintara::ui {

using HapticCalls = std::vector<std::string>;

// Logs the calls to the device.
class FakeHaptics : public engine::Haptics {
public:
    FakeHaptics(HapticCalls& calls, bool hasAmplitudeControl)
        : calls(calls),
          hasAmplitudeControl(hasAmplitudeControl) {}
    bool HasVibrator() const override { return true; }
    bool HasAmplitudeControl() const override { return hasAmplitudeControl; }
    void Start(int level) override { calls.push_back(engine::Format("start {0}", level)); }
    void Vibrate(std::int64_t milliseconds, int level) override {
        calls.push_back(engine::Format("{0} ms {1}", milliseconds, level));
    }
    void Stop() override { calls.push_back("stop"); }

private:
    // Has to outlive this object.
    HapticCalls& calls;
    bool hasAmplitudeControl;
};

}
