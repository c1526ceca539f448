/*
 * Measures passing time and turns it into callbacks or number increments. The two classes are
 * independent: the clock pushes time to its ticker, while the interpolator is asked for its next
 * increment.
 */
#include "toolbox/routines/clocks.h"

#include <algorithm>

#include "engine/error.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::toolbox {

void RealtimeClock::Start() {
    isRunning = true;
    // Time spent stopped is not reported, because counting begins anew here.
    lastUpdateTime = engine::The<engine::Clock>().SecondsSinceStart();
}

void RealtimeClock::Update() {
    if (!isRunning) return;
    const double now = engine::The<engine::Clock>().SecondsSinceStart();
    const auto passed = static_cast<float>(now - lastUpdateTime);
    if (passed <= 0) return;
    lastUpdateTime = now;
    const auto tick = ticker;  // a copy, because the call may destroy this clock
    tick(passed);
}

void NumberInterpolator::AddAnimation(float amount, float duration) {
    // Written as a negation so that NaN is rejected too.
    if (!(duration > 0)) throw engine::Error("The duration must be greater than zero!");
    clips.push_back({duration, 0, amount / duration});
}

float NumberInterpolator::GetDelta(float deltaTime) {
    float sum = 0;
    // Runs backwards, so erasing a clip does not shift those still to be visited.
    for (std::size_t i = clips.size(); i-- > 0;) {
        Clip& clip = clips[i];
        // The last step is cut to the time left. An amount of 10 over 2 seconds, asked twice with
        // 1.5, gives 7.5 and then 2.5.
        const float step = std::min(clip.duration - clip.time, deltaTime);
        sum += step * clip.increasePerSecond;
        clip.time += step;
        if (clip.duration <= clip.time) clips.erase(clips.begin() + static_cast<std::ptrdiff_t>(i));
    }
    return sum;
}

}
