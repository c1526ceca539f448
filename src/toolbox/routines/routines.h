#pragma once

#include <type_traits>
#include <utility>

#include "engine/callback.h"
#include "engine/math.h"
#include "engine/routine.h"
#include "engine/time.h"

namespace quintara::toolbox {

// Ready-made routines, in game time. Who starts one chooses the component that it runs on:
//
//     StartRoutine(Routines::Lerp(oldScore, newScore, 0.5f, engine::Bind<&ScoreView::Show>(this)));
namespace Routines {

// Tells the time that has passed and the duration: 0 at once, then at the end of each frame, and exactly the duration
// at last.
engine::Routine Duration(float duration, engine::Callback<float, float> update);

// Tells the fraction of the duration, from 0 to exactly 1.
engine::Routine Progress(float duration, engine::Callback<float> progress);

// Tells values from one to the other. Numbers, vectors, colours and rotations need no function of their own.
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
// Calls after each interval, and once more at the start if told so.
engine::Routine RepeatedInvoke(engine::Callback<> callback, int repeatCount, engine::TimeSpan interval,
                               bool invokeAtStart);

}

}
