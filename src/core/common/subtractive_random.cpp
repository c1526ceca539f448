/*
 * Draws numbers from a ring of 55 entries, in which two indices run 21 apart. The constructor
 * fills and mixes the ring from the seed, Next() overwrites one entry per call, and the other
 * methods scale its result. Every draw moves the shared state on, so an added or dropped call
 * changes all later numbers.
 */
#include "core/common/subtractive_random.h"

#include <limits>

#include "engine/error.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::core {

constexpr std::int32_t modulus = std::numeric_limits<std::int32_t>::max();

// Wraps around, which large seeds make use of.
static std::int32_t Subtract(std::int32_t a, std::int32_t b) {
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(a) - static_cast<std::uint32_t>(b));
}

static std::int32_t SubtractModulo(std::int32_t a, std::int32_t b) {
    const auto difference = Subtract(a, b);
    return difference < 0 ? difference + modulus : difference;
}

int ClockSeeds::Next() {
    return static_cast<int>(static_cast<std::uint32_t>(engine::The<engine::Clock>().UtcNow().Ticks()) + ++offset);
}

SubtractiveRandom::SubtractiveRandom() : SubtractiveRandom(engine::The<ClockSeeds>().Next()) {}

SubtractiveRandom::SubtractiveRandom(int seed) {
    // The smallest int has no positive counterpart, so modulus takes its place. The sign is lost:
    // 5 and -5 give the same sequence.
    std::int32_t last = 161803398 - (seed == std::numeric_limits<int>::min() ? modulus : std::abs(seed));
    std::int32_t following = 1;
    table[55] = last;
    for (int i = 1; i < 55; ++i) {
        // 21 and 55 have no common factor, so the steps reach each entry from 1 to 54 once: 21,
        // 42, 8 and so on.
        auto& entry = table[21 * i % 55];
        entry = following;
        following = SubtractModulo(last, following);
        last = entry;
    }
    for (int round = 0; round < 4; ++round) {
        for (int i = 1; i < 56; ++i) table[i] = SubtractModulo(table[i], table[1 + (i + 30) % 55]);
    }
}

int SubtractiveRandom::Next() {
    if (++next == 56) next = 1;
    if (++nextSubtracted == 56) nextSubtracted = 1;
    auto number = Subtract(table[next], table[nextSubtracted]);
    // Keeps the number below modulus, and thereby NextDouble below 1.
    if (number == modulus) --number;
    if (number < 0) number += modulus;
    return table[next] = number;
}

double SubtractiveRandom::NextDouble() { return Next() * (1.0 / modulus); }

int SubtractiveRandom::Next(int max) {
    if (max < 0) throw engine::OutOfRangeError("A random number cannot be below a negative one");
    return static_cast<int>(NextDouble() * max);
}

int SubtractiveRandom::Next(int min, int max) {
    if (min > max) throw engine::OutOfRangeError("A random number needs a minimum that is not above the maximum");
    const std::int64_t range = static_cast<std::int64_t>(max) - min;
    if (range <= modulus) return static_cast<int>(NextDouble() * static_cast<double>(range)) + min;
    const double magnitude = Next();
    // The second number only gives the sign, by being even or odd.
    const double wide = Next() % 2 == 0 ? -magnitude : magnitude;
    // Shifts the value from between -(modulus - 1) and modulus - 1 to between 0 and 2 * modulus -
    // 2, so the quotient stays below 1.
    const double sample = (wide + (modulus - 1.0)) / (2.0 * modulus - 1);
    return static_cast<int>(static_cast<std::int64_t>(sample * static_cast<double>(range)) + min);
}

}
