#pragma once

#include <algorithm>

namespace quintara::engine {

// The decoder of IMA ADPCM, which stores each sample as its difference to the last one, in 4 bits: a sign and three
// bits of size. The unit of the size grows after large differences and shrinks after small ones.
struct AdpcmState {
    int Unit() const { return units[unitIndex]; }

    void Step(int code) {
        const int unit = Unit();
        const int size = (unit >> 3) + (code & 4 ? unit : 0) + (code & 2 ? unit >> 1 : 0) + (code & 1 ? unit >> 2 : 0);
        sample = std::clamp(code & 8 ? sample - size : sample + size, -32768, 32767);
        constexpr int changes[] = {-1, -1, -1, -1, 2, 4, 6, 8};
        unitIndex = std::clamp(unitIndex + changes[code & 7], 0, lastUnit);
    }

    static constexpr int lastUnit = 88;
    int sample = 0, unitIndex = 0;

private:
    static constexpr int units[lastUnit + 1] = {
        7,    8,     9,     10,    11,    12,    13,    14,    16,    17,    19,    21,    23,    25,   28,
        31,   34,    37,    41,    45,    50,    55,    60,    66,    73,    80,    88,    97,    107,  118,
        130,  143,   157,   173,   190,   209,   230,   253,   279,   307,   337,   371,   408,   449,  494,
        544,  598,   658,   724,   796,   876,   963,   1060,  1166,  1282,  1411,  1552,  1707,  1878, 2066,
        2272, 2499,  2749,  3024,  3327,  3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845, 8630,
        9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};
};

}
