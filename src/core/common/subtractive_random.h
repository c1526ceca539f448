#pragma once

#include <array>
#include <cstdint>

namespace quintara::core {

// Makes seeds from the clock. Two seeds of the same moment still differ.
class ClockSeeds {
public:
    int Next();

private:
    std::uint32_t offset = 0;
};

// Knuth's subtractive random numbers. A seed gives the same sequence on every device, which matches and replays rely
// on.
class SubtractiveRandom {
public:
    SubtractiveRandom();  // seeded from the clock
    explicit SubtractiveRandom(int seed);

    int Next();         // below 2147483647
    int Next(int max);  // below max, or 0
    int Next(int min,
             int max);    // from min to below max, or min; takes two numbers when they are further apart than an int
    double NextDouble();  // from 0 to below 1

private:
    std::array<std::int32_t, 56> table{};  // the first entry is not used
    int next = 0;
    int nextSubtracted = 21;
};

}
