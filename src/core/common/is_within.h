#pragma once

namespace quintara::core {

// Whether the value lies between min and max. `inclusive` counts the bounds themselves, too.
template<class T> constexpr bool IsWithin(T value, T min, T max, bool inclusive = false) {
    return inclusive ? min <= value && value <= max : min < value && value < max;
}

}
