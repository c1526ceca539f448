/*
 * Builds timed routines that report progress or call back after a delay.
 */
#include "toolbox/routines/routines.h"

#include "engine/world.h"

namespace quintara::toolbox::Routines {

using engine::Callback;
using engine::Routine;

Routine Duration(float duration, Callback<float, float> update) {
    float elapsed = 0;
    while (elapsed < duration) {
        update(elapsed, duration);
        elapsed += engine::The<engine::Clock>().DeltaTime();
        co_await engine::EndOfFrame();
    }
    // A duration of zero skips the loop, so this is the only call.
    update(duration, duration);
}

Routine Progress(float duration, Callback<float> progress) {
    return Duration(duration, [progress = std::move(progress)](float elapsed, float whole) {
        // Avoids dividing zero by zero: an empty duration is complete at once.
        progress(whole == 0 ? 1 : elapsed / whole);
    });
}

Routine DelayedInvoke(Callback<> callback, engine::TimeSpan delay) {
    co_await ToRoutineWait(delay);
    callback();
}

// The call at the start is not part of `repeatCount`: with 3 repeats and `invokeAtStart` there are
// 4 calls.
Routine RepeatedInvoke(Callback<> callback, int repeatCount, engine::TimeSpan interval, bool invokeAtStart) {
    if (invokeAtStart) callback();
    for (int i = 0; i < repeatCount; ++i) {
        co_await ToRoutineWait(interval);
        callback();
    }
}

}
