/*
 * Runs a number from a start value to an end value with an engine tween. Start delivers the first
 * value itself, then the tween feeds UpdateValue, which stores each value and passes it on.
 * OnFinished follows when the tween completes or is stopped early.
 */
#pragma once

#include "engine/callback_list.h"
#include "engine/tween.h"

namespace quintara::toolbox {

template<class T> struct AnimationData {
    T startValue{};
    T endValue{};
    float duration = 0;
    engine::Ease ease = engine::Ease::Unset;
};

// Animates a number and passes each value to a callback. It can be started again after it has finished.
template<class T> class ValueAnimation : public virtual engine::Living {
public:
    ValueAnimation(engine::Callback<T> updateDelegate, AnimationData<T> data)
        : updateDelegate(std::move(updateDelegate)),
          data(data) {}

    // Does nothing while the animation is playing.
    void Start() {
        if (IsPlaying()) return;
        // Taken before the first callback, which may destroy this animation. The check after it
        // returns before any member is touched.
        const engine::LifeToken life = GetLife();
        UpdateValue(data.startValue);
        if (!life->IsAlive()) return;
        const auto setter = engine::Bind<&ValueAnimation::UpdateValue>(this);
        const engine::TweenOptions options{.ease = data.ease,
                                           .onCompleted = engine::Bind<&ValueAnimation::OnTweenCompleted>(this)};
        // Whole numbers use the counting tween, chosen at compile time.
        if constexpr (std::is_integral_v<T>) {
            tween.StartCounting(data.startValue, data.endValue, data.duration, setter, options);
        } else {
            tween.Start(data.startValue, data.endValue, data.duration, setter, options);
        }
    }
    void Stop(bool complete) {
        // Stopping an animation that is not playing does not raise OnFinished again.
        if (!IsPlaying()) return;
        if (complete) {
            tween.Complete();
        } else {
            tween.Kill();
            // Raised here for a killed tween; the other branch leaves it to onCompleted.
            OnFinished();
        }
    }

    bool IsPlaying() const { return tween.IsPlaying(); }
    // Before the first Start this is a default value such as 0, not startValue.
    T GetCurrentValue() const { return currentValue; }

    engine::CallbackList<> OnFinished;

private:
    void UpdateValue(T value) {
        // Stored first, so the callback can already read it through GetCurrentValue.
        currentValue = value;
        const auto update = updateDelegate;  // a copy, because the call may destroy this animation
        update(value);
    }
    void OnTweenCompleted() { OnFinished(); }

    engine::Callback<T> updateDelegate;
    AnimationData<T> data;
    engine::Tween tween;
    T currentValue{};
};

using FloatAnimation = ValueAnimation<float>;
using IntAnimation = ValueAnimation<int>;

}
