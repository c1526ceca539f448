#pragma once

#include <vector>

#include "engine/callback.h"

namespace quintara::toolbox {

// Tells its owner how much real time has passed, whatever happens to game time or to the device's clock.
class RealtimeClock {
public:
    explicit RealtimeClock(engine::Callback<float> ticker) : ticker(std::move(ticker)) {}

    void Start();
    void Stop() { isRunning = false; }
    void Update();  // passes on the seconds since the last tick
    bool IsRunning() const { return isRunning; }

private:
    engine::Callback<float> ticker;
    double lastUpdateTime = 0;
    bool isRunning = false;
};

// Spreads amounts evenly over their durations. Who adds up what is due in each frame gets the sum of all amounts.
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
