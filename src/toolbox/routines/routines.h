#pragma once

#include <type_traits>
#include <utility>

#include "engine/callback.h"
#include "engine/math.h"
#include "engine/routine.h"
#include "engine/time.h"

namespace quintara::toolbox {

// Ready-made routines, in game time. They run on the component that starts them:
//
//     StartRoutine(Routines::Lerp(oldScore, newScore, 0.5f, engine::Bind<&ScoreView::Show>(this)));
namespace Routines {

// Calls `update` with the elapsed time and the duration: first with 0, then at the end of each frame, and finally with
// exactly the duration.
engine::Routine Duration(float duration, engine::Callback<float, float> update);

// Calls `progress` with the elapsed fraction of the duration, from 0 to exactly 1.
engine::Routine Progress(float duration, engine::Callback<float> progress);

// Calls `apply` with values from start to end. Numbers, vectors, colours and rotations need no `lerpFunction`.
template<class T, class Function> engine::Routine Lerp(T start, T end, float duration, Function lerpFunction,
                                                       std::type_identity_t<engine::Callback<T>> apply) {
    return Progress(duration, [=](float fraction) { apply(lerpFunction(start, end, fraction)); });
}
template<class T>
engine::Routine Lerp(T start, T end, float duration, std::type_identity_t<engine::Callback<T>> apply) {
    const auto linear = [](const T& from, const T& to, float fraction) { return engine::Lerp(from, to, fraction); };
    return Lerp(std::move(start), std::move(end), duration, linear, std::move(apply));
}

inline engine::Seconds ToRoutineWait(engine::TimeSpan span) {
    return engine::Seconds(static_cast<float>(span.TotalSeconds()));
}

engine::Routine DelayedInvoke(engine::Callback<> callback, engine::TimeSpan delay);
// Calls the callback after each interval, and also at the start if `invokeAtStart` is set.
engine::Routine RepeatedInvoke(engine::Callback<> callback, int repeatCount, engine::TimeSpan interval,
                               bool invokeAtStart);

}

}
