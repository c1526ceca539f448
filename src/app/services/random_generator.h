#pragma once

#include <cstdint>
#include <iterator>
#include <ranges>
#include <string>
#include <vector>

#include "core/common/randomizer.h"
#include "core/messaging/binding.h"
#include "match/players/player_id.h"

namespace quintara::app {

// Named random numbers. One seed gives one sequence on every device: a match draws all its random decisions from the
// generators of its players, and the devices compare how many numbers each has given.
class RandomGenerator : public core::IService {
public:
    explicit RandomGenerator(std::string name) : RandomGenerator(std::move(name), 0) { SetSeed(GenerateSeed()); }
    RandomGenerator(std::string name, int seed) : name(std::move(name)), seed(seed), random(seed) {}

    const std::string& Name() const { return name; }
    int Seed() const { return seed; }
    void SetSeed(int newSeed);                        // begins its sequence; the usage goes on
    int GenerateSeed() { return clockSeeds.Next(); }  // a new one from the clock, for others
    int UsageCount() const { return usageCount; }

    int Range(int min, int max);  // below max, or min
    int NextInt();                // below 2147483647
    int NextInt(int maxValue);
    float NextFloat();  // below 1

    // An empty list gives the default, and uses nothing up.
    template<std::ranges::forward_range List> std::ranges::range_value_t<List> GetRandom(const List& list) {
        const auto count = static_cast<int>(std::ranges::distance(list));
        if (count < 1) return {};
        return *std::ranges::next(std::ranges::begin(list), Range(0, count));
    }

    // Whatever was drawn before, it begins at the start of this generator's sequence.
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

// Makes ids for players without an account, as the opponent in the tutorial.
class PlayerIdGenerator : public core::IService {
public:
    match::PlayerId GenerateId();

private:
    std::int64_t lastTicks = 0;
    int index = 0;  // of the ids of one moment
};

}
