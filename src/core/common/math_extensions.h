#pragma once

#include <cmath>

namespace quintara::core {

enum class MidpointRounding { ToEven, AwayFromZero };

// Cuts and rounds to some decimal places. It computes with more digits than a float has: 0.29f is a little less than
// 0.29, and two places of it are 0.28.
namespace MathExtensions {

inline float Truncate(float value, int decimals) {
    const double factor = std::pow(10.0, decimals);
    return static_cast<float>(std::trunc(value * factor) / factor);
}

inline float Round(float value, int decimals, MidpointRounding midpoint = MidpointRounding::ToEven) {
    const double factor = std::pow(10.0, decimals);
    const double scaled = value * factor;
    return static_cast<float>((midpoint == MidpointRounding::ToEven ? std::nearbyint(scaled) : std::round(scaled)) /
                              factor);
}

}

}
