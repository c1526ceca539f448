#pragma once

#include <cstdint>
#include <memory>

#include "engine/audio/haptics.h"
#include "engine/life.h"

namespace quintara::ui {

// Drives the device's vibration motor. If the motor has only one intensity, short pulses are used instead.
class Vibrator {
public:
    explicit Vibrator(std::unique_ptr<engine::Haptics> haptics);

    bool HasVibrator() const { return haptics->HasVibrator(); }
    bool HasIntensityControl() const { return haptics->HasAmplitudeControl(); }
    bool UseFallback() const { return !HasIntensityControl(); }

    static int GetIntensity(float intensity);      // converts 0 to 1 into a level from 1 to 255
    static std::int64_t GetMillis(float seconds);  // a negative value gives the maximum
    void Start(int level);                         // until `Stop`
    void Vibrate(std::int64_t millis, int level);  // refuses a level that cannot be felt
    void Stop();

private:
    void StartPulses(std::int64_t millis);
    void OnPulse();

    std::unique_ptr<engine::Haptics> haptics;
    std::unique_ptr<engine::Living> pulsing;  // set while there are pulses left
    std::int64_t pulsesLeft = 0;
};

}
