#include "app/services/random_generator.h"

#include <algorithm>
#include <cmath>

#include "app/services/installation_id.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/world.h"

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

// Other players see the id, so it does not contain the device id, by which the backend recognises this device.
match::PlayerId PlayerIdGenerator::GenerateId() {
    const auto ticks = engine::The<engine::Clock>().UtcNow().Ticks();
    index = ticks == lastTicks ? index + 1 : 0;
    lastTicks = ticks;
    return {engine::Format("{0}_{1}_{2}", GetInstallationId("publicInstallationId"), ticks, index)};
}

}
