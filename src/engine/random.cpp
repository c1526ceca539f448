#include "engine/random.h"

#include <cmath>
#include <random>

namespace quintara::engine {

Random::Random() : state(std::random_device()()) {}

int Random::Int(int min, int max) {
    if (max <= min) return min;
    const auto range = static_cast<std::uint64_t>(static_cast<std::int64_t>(max) - min);
    return static_cast<int>(min + static_cast<std::int64_t>(Next() % range));
}

float Random::Float(float min, float max) {
    constexpr std::uint64_t steps = (1 << 24) - 1;
    return std::lerp(min, max, static_cast<float>(Next() & steps) / steps);
}

std::uint64_t Random::Next() {  // splitmix64
    std::uint64_t z = state += 0x9e3779b97f4a7c15;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    return z ^ (z >> 31);
}

}
