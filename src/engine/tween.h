#pragma once

#include <boost/smart_ptr/intrusive_ref_counter.hpp>
#include <type_traits>
#include <vector>

#include "engine/callback.h"
#include "engine/curve.h"
#include "engine/easing.h"

namespace quintara::engine {

struct TweenOptions {
    Ease ease = Ease::Unset;
    Curve curve;  // if set, replaces the ease; its time goes from 0 to 1
    float delay = 0;
    int loops = 1;            // below 0: for ever
    bool isYoyo = false;      // every second loop runs backwards
    bool isUnscaled = false;  // moves on while game time stands still
    Callback<> onBegan;       // after the delay
    Callback<> onUpdated;     // after each new value
    Callback<> onCompleted;   // after the last one
};

namespace detail {

struct TweenState : boost::intrusive_ref_counter<TweenState, boost::thread_unsafe_counter> {
    bool IsHeard() const { return !isKilled && show.IsAlive(); }
    bool IsPlaying() const { return !isOver && IsHeard(); }
    void Advance(double seconds);
    void Complete();

    Callback<float> show;  // sets the value for a progress from 0 to 1
    float duration = 0;
    TweenOptions options;
    double elapsed = 0;
    bool hasBegun = false;
    bool isOver = false;
    bool isKilled = false;
};

template<class T> T Between(const T& from, const T& to, float fraction) {
    if (fraction == 1) return to;
    if constexpr (std::is_integral_v<T>) {
        return static_cast<T>(std::llround(from + (static_cast<double>(to) - from) * fraction));
    } else if constexpr (requires { from + (to - from) * fraction; }) {
        return from + (to - from) * fraction;
    } else {
        return Lerp(from, to, fraction);
    }
}

}

// Moves a value (a number, vector, colour or rotation) to its end over some seconds of game time. This is only a
// handle: the movement goes on without it, and it can still be used after the end.
//
//     scale.Start(Scale(), Vector3(1, 1, 1), 0.3f, Bind<&Transform::SetScale>(node),
//                 {.ease = Ease::OutExpo, .onCompleted = Bind<&Dialog::FinishOpen>(this)});
//
// The last value is exactly the end. If the owner of the setter is gone, the tween ends silently. With neither duration
// nor delay everything happens within the call.
class Tween {
public:
    // Kills what this handle had started before.
    template<class T, class V = std::conditional_t<std::is_arithmetic_v<T>, float, T>>
    void Start(T from, std::type_identity_t<V> to, float duration, std::type_identity_t<Callback<V>> setter,
               TweenOptions options = {}) {
        Move<V>(from, to, duration, std::move(setter), std::move(options));
    }
    // The same in whole numbers.
    void StartCounting(int from, int to, float duration, Callback<int> setter, TweenOptions options = {}) {
        Move<int>(from, to, duration, std::move(setter), std::move(options));
    }

    bool IsPlaying() const { return state && state->IsPlaying(); }
    void Kill();      // leaves the value where it is; nothing is called any more
    void Complete();  // goes to the end at once

private:
    template<class V> void Move(V from, V to, float duration, Callback<V> setter, TweenOptions options) {
        const LifeToken target = setter.GetLife();
        Begin(Callback<float>(target, [=](float fraction) { setter(detail::Between(from, to, fraction)); }), duration,
              std::move(options));
    }
    void Begin(Callback<float> show, float duration, TweenOptions options);

    boost::intrusive_ptr<detail::TweenState> state;
};

// All tweens of a world. Advanced once per frame.
class Tweens {
public:
    void Update(float deltaTime, float unscaledDelta);

private:
    friend class Tween;

    std::vector<boost::intrusive_ptr<detail::TweenState>> playing;
    double updatedAt = 0;
};

}
