#pragma once

#include <cstdint>
#include <memory>

namespace quintara::engine {

// The motor that makes the device shake. This class stands in where there is none.
class Haptics {
public:
    virtual ~Haptics() = default;
    virtual bool HasVibrator() const { return false; }
    virtual bool HasAmplitudeControl() const { return false; }

    // Levels go from 1 to 255. What is started takes the place of what runs.
    virtual void Start(int /*level*/) {}  // until it is stopped
    virtual void Vibrate(std::int64_t /*milliseconds*/, int /*level*/ = 255) {}
    virtual void Stop() {}
};

std::unique_ptr<Haptics> OpenHaptics();

}
