/*
 * Drives a number to its target through a chain of one-shot timers: each Tick reports a value to
 * the listener and, until the time is up, orders the next one.
 */
#include "ui/sound/linear_float_sweep.h"

#include "app/services/timer_service.h"
#include "core/messaging/global_context.h"

namespace quintara::ui {

LinearFloatSweep::LinearFloatSweep(Listener listener, float startValue, float targetValue, float duration,
                                   float tickTime)
    : listener(std::move(listener)),
      startValue(startValue),
      targetValue(targetValue),
      duration(duration),
      leftTime(duration),
      tickTime(tickTime) {
    WaitForTick();
}

void LinearFloatSweep::WaitForTick() {
    core::GlobalContext::GetService<app::TimerService>()->AddTimer(engine::Bind<&LinearFloatSweep::Tick>(this),
                                                                   tickTime);
}

void LinearFloatSweep::Tick() {
    leftTime -= tickTime;
    const bool isFinished = leftTime <= 0;
    // From 0 to 1 in 1 second with ticks of 0.2, the first tick leaves 0.8 and gives 1 - 0.8 * 1 =
    // 0.2. The last tick gives exactly the target, and a duration of 0 never reaches the division.
    const float value = isFinished ? targetValue : targetValue - leftTime / duration * (targetValue - startValue);
    // Comes before the listener is called, since no member may be touched after that.
    if (!isFinished) WaitForTick();
    const Listener held = listener;  // a copy, because the call may destroy this object
    held(value, isFinished);
}

}
