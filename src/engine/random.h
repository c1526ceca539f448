#pragma once

#include <cstdint>
#include <utility>

namespace quintara::engine {

// Random numbers for effects that may differ between devices. Never use them for a match. There is one generator per
// world.
class Random {
public:
    Random();  // seeded by the device
    void Seed(std::uint64_t seed) { state = seed; }

    int Int(int min, int max);          // the upper end is excluded
    float Float(float min, float max);  // the upper end is included

    template<class List> void Shuffle(List& list) {
        for (int left = static_cast<int>(list.size()); left > 1; --left) {
            using std::swap;
            swap(list[left - 1], list[Int(0, left)]);
        }
    }

private:
    std::uint64_t Next();

    std::uint64_t state;
};

}
