#pragma once

#include "engine/callback.h"

namespace quintara::ui {

// Changes a number linearly to a target, in steps of `tickTime` seconds. It stops when this object is destroyed.
class LinearFloatSweep : public engine::Living {
public:
    using Listener = engine::Callback<float, bool>;  // the value, and whether it is the last one

    LinearFloatSweep(Listener listener, float startValue, float targetValue, float duration, float tickTime = 0.2f);

private:
    void WaitForTick();
    void Tick();

    Listener listener;
    float startValue, targetValue;
    float duration, leftTime;
    float tickTime;
};

}
