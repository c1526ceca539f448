#pragma once

#include <functional>
#include <vector>

#include "engine/random.h"

namespace quintara::server {

inline int DrawBetween(engine::Random& random, int least, int most) {  // both are included
    return most > least ? random.Int(least - 1, most) + 1 : least;
}

// Draws a candidate with a probability proportional to its weight. Null if no weight is positive.
template<class T, class Weight>
T* DrawByWeight(engine::Random& random, const std::vector<T*>& candidates, Weight weightOf) {
    T* drawn = nullptr;
    int total = 0;
    for (T* candidate : candidates) {
        const int weight = std::invoke(weightOf, candidate);
        if (weight <= 0) continue;
        total += weight;
        if (random.Int(0, total) < weight) drawn = candidate;
    }
    return drawn;
}

// Null if the list is empty.
template<class T> T* DrawEvenly(engine::Random& random, const std::vector<T*>& candidates) {
    return candidates.empty() ? nullptr : candidates[random.Int(0, static_cast<int>(candidates.size()))];
}

}
