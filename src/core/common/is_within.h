#pragma once

namespace quintara::core {

// Whether a number lies between two others, which count themselves only if they are included.
template<class T> constexpr bool IsWithin(T value, T min, T max, bool inclusive = false) {
    return inclusive ? min <= value && value <= max : min < value && value < max;
}

}
