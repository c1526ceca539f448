/*
 * Turns a fraction of time into progress, deriving the three variants of each family from one
 * slow-starting curve in a table.
 */
#include "engine/easing.h"

#include <cmath>

#include "engine/math.h"

namespace quintara::engine {

namespace {

using EaseIn = float (*)(float t);

// Four parabolas that meet at height 1. For t = 0.5, time is 1.375 and the second gives 0.125 *
// 0.125 + 0.75 = 0.765625.
float OutBounce(float t) {
    const float time = t * 2.75f;
    const struct {
        float end, middle, bottom;
    } jumps[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {2.75f, 2.625f, 0.984375f}};
    for (const auto& jump : jumps) {
        if (time < jump.end) return (time - jump.middle) * (time - jump.middle) + jump.bottom;
    }
    return 1;
}

// The variant of each family that starts slowly, in the order of the enum.
constexpr EaseIn easeIns[] = {
    [](float t) { return 1 - std::cos(t * pi / 2); },
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return std::exp2(10 * (t - 1)); },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    [](float t) { return t * t * (2.70158f * t - 1.70158f); },
    [](float t) { return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi / 0.3f); },
    [](float t) { return 1 - OutBounce(1 - t); },
};

}

float Eased(Ease ease, float fraction) {
    const float t = Clamp01(fraction);
    // The ends are returned directly because some curves miss them: the exponential one starts at
    // 1/1024.
    if (ease == Ease::Linear || t == 0 || t == 1) return t;
    if (ease == Ease::Unset) ease = Ease::OutQuad;

    // The enum must list the families in the table's order, three variants each. InOutCubic is
    // number 8, so family 2 and variant 2.
    const int number = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    const EaseIn in = easeIns[number / 3];
    switch (number % 3) {
        case 0:
            return in(t);
        case 1:
            // Running the curve backwards and upside down makes it end slowly.
            return 1 - in(1 - t);
        default:
            return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
    }
}

}
