#pragma once

#include <cstdint>
#include <memory>

namespace quintara::engine {

// The vibration motor of the device. This base class does nothing, for devices without one.
class Haptics {
public:
    virtual ~Haptics() = default;
    virtual bool HasVibrator() const { return false; }
    virtual bool HasAmplitudeControl() const { return false; }

    // Levels go from 1 to 255. Each start replaces the running vibration.
    virtual void Start(int /*level*/) {}  // until `Stop`
    virtual void Vibrate(std::int64_t /*milliseconds*/, int /*level*/ = 255) {}
    virtual void Stop() {}
};

std::unique_ptr<Haptics> OpenHaptics();

}
