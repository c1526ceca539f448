#pragma once

#include <vector>

#include "engine/callback.h"

namespace quintara::toolbox {

// Reports how much real time has passed, independent of game time and of changes of the device's clock.
class RealtimeClock {
public:
    explicit RealtimeClock(engine::Callback<float> ticker) : ticker(std::move(ticker)) {}

    void Start();
    void Stop() { isRunning = false; }
    void Update();  // reports the seconds since the last call
    bool IsRunning() const { return isRunning; }

private:
    engine::Callback<float> ticker;
    double lastUpdateTime = 0;
    bool isRunning = false;
};

// Spreads each amount evenly over its duration. The sum of all `GetDelta` results is the sum of all amounts.
class NumberInterpolator {
public:
    void AddAnimation(float amount, float duration);
    float GetDelta(float deltaTime);
    void Stop() { clips.clear(); }

    bool IsRunning() const { return !clips.empty(); }
    int ClipCount() const { return static_cast<int>(clips.size()); }

private:
    struct Clip {
        float duration;
        float time;
        float increasePerSecond;
    };

    std::vector<Clip> clips;
};

}
