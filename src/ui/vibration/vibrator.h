#pragma once

#include <cstdint>
#include <memory>

#include "engine/audio/haptics.h"
#include "engine/life.h"

namespace quintara::ui {

// Drives the motor of the device. One that knows no strength gives pulses of full strength instead.
class Vibrator {
public:
    explicit Vibrator(std::unique_ptr<engine::Haptics> haptics);

    bool HasVibrator() const { return haptics->HasVibrator(); }
    bool HasIntensityControl() const { return haptics->HasAmplitudeControl(); }
    bool UseFallback() const { return !HasIntensityControl(); }

    static int GetIntensity(float intensity);      // 0 to 1 as a level from 1 to 255
    static std::int64_t GetMillis(float seconds);  // the largest number for less than 0
    void Start(int level);                         // until it is stopped
    void Vibrate(std::int64_t millis, int level);  // a level that cannot be felt is refused
    void Stop();

private:
    void StartPulses(std::int64_t millis);
    void OnPulse();

    std::unique_ptr<engine::Haptics> haptics;
    std::unique_ptr<engine::Living> pulsing;  // while there are more to come
    std::int64_t pulsesLeft = 0;
};

}
