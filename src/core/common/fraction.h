#pragma once

namespace quintara::core {

// The share that a part has of a whole. A whole of nothing counts as complete, so that no bar or count gets NaN.
constexpr float Fraction(float part, float whole) { return whole > 0 ? part / whole : 1; }

}
