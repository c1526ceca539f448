#pragma once

#include "engine/callback.h"

namespace quintara::ui {

// Leads a number to its target in steps, the first of which comes after the tick time. It ends with this object.
class LinearFloatSweep : public engine::Living {
public:
    using Listener = engine::Callback<float, bool>;  // the number, and whether it was the last one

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
