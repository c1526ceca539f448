#include "app/services/random_generator.h"

#include <algorithm>
#include <cmath>

namespace quintara::app {

void RandomGenerator::SetSeed(int newSeed) {
    seed = newSeed;
    random = core::SubtractiveRandom(seed);
}

int RandomGenerator::Range(int min, int max) {
    const int number = random.Next(min, max);
    ++usageCount;
    return number;
}

int RandomGenerator::NextInt() {
    ++usageCount;
    return random.Next();
}

int RandomGenerator::NextInt(int maxValue) {
    const int number = random.Next(maxValue);
    ++usageCount;
    return number;
}

float RandomGenerator::NextFloat() {
    ++usageCount;
    static const float belowOne = std::nextafter(1.0f, 0.0f);  // the largest values would be rounded up to 1
    return std::min(static_cast<float>(random.NextDouble()), belowOne);
}

}
