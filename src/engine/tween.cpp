/*
 * Starts tweens and moves them on once per frame. Begin creates a state that the handle shares
 * with the list in Tweens. Update advances the listed states and drops those that are over or
 * killed. Kill only sets a flag, so a killed state stays in the list until the next update.
 */
#include "engine/tween.h"

#include <cmath>

#include "engine/log.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::engine {

namespace detail {

void TweenState::Advance(double seconds) {
    elapsed += seconds;
    if (elapsed < 0) return;
    if (!hasBegun) {
        hasBegun = true;
        options.onBegan();
        // The callback may have killed or completed the tween.
        if (!IsPlaying()) return;
    }
    // Infinity is also reached by endless loops in the comparison below, so a tween without
    // duration completes even then.
    const double loop = duration > 0 ? elapsed / duration : HUGE_VAL;
    if (loop >= (options.loops < 0 ? HUGE_VAL : options.loops)) {
        Complete();
        return;
    }
    // With a duration of 0.5, an elapsed time of 0.8 is 1.6 loops: one is done and the fraction is
    // 0.6, or 0.4 in a yoyo.
    const double loopsDone = std::floor(loop);
    auto fraction = static_cast<float>(loop - loopsDone);
    if (options.isYoyo && std::fmod(loopsDone, 2) == 1) fraction = 1 - fraction;
    show(options.curve.KeyCount() > 0 ? options.curve.Evaluate(fraction) : Eased(options.ease, fraction));
    if (IsHeard()) options.onUpdated();
}

void TweenState::Complete() {
    isOver = true;  // first, because the callbacks may complete it again
    // A yoyo of 2 loops goes 0, 1, 0 and ends at 0; one of 3 loops ends at 1.
    const bool endsAtStart = options.isYoyo && options.loops % 2 == 0;
    show(endsAtStart ? 0.0f : 1.0f);
    if (IsHeard()) options.onUpdated();
    if (IsHeard()) options.onCompleted();
}

}

void Tween::Begin(Callback<float> show, float duration, TweenOptions options) {
    Kill();
    const boost::intrusive_ptr<detail::TweenState> started(new detail::TweenState);
    state = started;  // the callbacks may use this handle, or destroy it
    started->show = std::move(show);
    started->duration = duration;
    // Must come before the options are moved away. Time below zero is the delay that is left.
    started->elapsed = -std::max(options.delay, 0.0f);
    started->options = std::move(options);
    if (!(duration > 0) && started->elapsed == 0) {
        started->Advance(0);
        return;
    }

    // If this frame's update is still to come, it will add the frame's time, which passed before the tween existed.
    auto& tweens = The<Tweens>();
    const auto& clock = The<Clock>();
    if (clock.GameTime() != tweens.updatedAt) {
        started->elapsed -= started->options.isUnscaled ? clock.UnscaledDeltaTime() : clock.DeltaTime();
    }
    tweens.playing.push_back(started);
}

void Tween::Kill() {
    if (state) state->isKilled = true;
}

void Tween::Complete() {
    // The copy keeps the state alive when a callback destroys or restarts this handle.
    if (const auto held = state; IsPlaying()) held->Complete();
}

void Tweens::Update(float deltaTime, float unscaledDelta) {
    updatedAt = The<Clock>().GameTime();
    // Freed at the end, because destructors may start others.
    std::vector<boost::intrusive_ptr<detail::TweenState>> ended;
    // The count is taken once, so tweens added by callbacks wait for the next frame.
    for (std::size_t i = 0, count = playing.size(); i < count; ++i) {
        const auto tween = playing[i];  // a callback may start others
        try {
            if (tween->IsPlaying()) tween->Advance(tween->options.isUnscaled ? unscaledDelta : deltaTime);
        } catch (const std::exception& exception) {
            tween->isKilled = true;
            Log::Exception(exception, "Tween");
        }
        // Leaves a null in the list, which keeps the indices valid until the erase after the loop.
        if (!tween->IsPlaying()) ended.push_back(std::move(playing[i]));
    }
    std::erase(playing, nullptr);
}

}
