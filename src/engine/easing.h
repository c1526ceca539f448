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
    InBack, OutBack, InOutBack,           // go a little too far
    InElastic, OutElastic, InOutElastic,  // swing about the end
    InBounce, OutBounce, InOutBounce,
    // clang-format on
};

// Where the value is, 0 at its start and 1 at its end, after this fraction of the time.
float Eased(Ease ease, float fraction);

}
