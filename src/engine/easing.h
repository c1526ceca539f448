#pragma once

namespace quintara::engine {

// How a value goes from its start to its end. "In" starts slowly, "Out" ends slowly.
enum class Ease {
    Unset,  // as OutQuad
    Linear,
    // clang-format off
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,           // overshoot
    InElastic, OutElastic, InOutElastic,  // oscillate around the end value
    InBounce, OutBounce, InOutBounce,
    // clang-format on
};

// The progress of the value, 0 at its start and 1 at its end, after this fraction of the time.
float Eased(Ease ease, float fraction);

}
