#pragma once

#include <ranges>
#include <string>
#include <vector>

#include "core/common/randomizer.h"
#include "core/messaging/binding.h"

namespace quintara::app {

// A named random number generator. The same seed gives the same sequence on every device: a match takes all random
// decisions from the generators of its players, and the devices compare how many numbers each has produced.
class RandomGenerator : public core::IService {
public:
    explicit RandomGenerator(std::string name) : RandomGenerator(std::move(name), 0) { SetSeed(GenerateSeed()); }
    RandomGenerator(std::string name, int seed) : name(std::move(name)), seed(seed), random(seed) {}

    const std::string& Name() const { return name; }
    int Seed() const { return seed; }
    void SetSeed(int newSeed);                        // restarts the sequence; the usage count continues
    int GenerateSeed() { return clockSeeds.Next(); }  // makes a new seed from the clock, for other generators
    int UsageCount() const { return usageCount; }

    int Range(int min, int max);  // less than max; min if the range is empty
    int NextInt();                // below 2147483647
    int NextInt(int maxValue);
    float NextFloat();  // below 1

    // Returns a default value for an empty list, without using a number.
    template<std::ranges::forward_range List> std::ranges::range_value_t<List> GetRandom(const List& list) {
        const auto count = static_cast<int>(std::ranges::distance(list));
        if (count < 1) return {};
        return *std::ranges::next(std::ranges::begin(list), Range(0, count));
    }

    // The randomizer starts at the beginning of this generator's sequence, whatever was drawn before.
    template<class T> core::Randomizer<T> CreateRandomizer(std::vector<T> items = {}) const {
        core::Randomizer<T> randomizer(std::move(items));
        randomizer.SetSeed(seed);
        return randomizer;
    }

private:
    std::string name;
    int seed;
    int usageCount = 0;
    core::SubtractiveRandom random;
    core::ClockSeeds clockSeeds;
};

}
