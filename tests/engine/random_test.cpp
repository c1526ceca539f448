/*
 * Checks the ranges of a random source's draws and that its shuffling repeats for the same seed.
 */
#include "engine/random.h"

#include <gmock/gmock.h>

#include <limits>
#include <set>
#include <vector>

namespace quintara::engine {
namespace {

TEST(Random, StaysWithinItsEndsAndReachesThem) {
    Random random;
    random.Seed(1);
    std::set<int> ints;
    for (int i = 0; i < 200; ++i) {
        ints.insert(random.Int(-1, 3));
        const float value = random.Float(0.1f, 0.3f);
        EXPECT_GE(value, 0.1f);
        EXPECT_LE(value, 0.3f);
    }
    // The upper end of Int is left out: 200 draws from (-1, 3) give -1 to 2, while (5, 5) still
    // gives 5.
    EXPECT_THAT(ints, testing::ElementsAre(-1, 0, 1, 2));
    EXPECT_EQ(random.Int(5, 5), 5);
    // The distance between these ends does not fit an int.
    random.Int(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
}

TEST(Random, ShufflesAsItsSeedSays) {
    std::vector<int> first{1, 2, 3, 4, 5, 6, 7, 8};
    const auto sorted = first;
    auto second = first;
    for (auto* list : {&first, &second}) {
        Random random;
        random.Seed(7);
        random.Shuffle(*list);
    }
    EXPECT_EQ(first, second);
    EXPECT_NE(first, sorted);
    EXPECT_THAT(first, testing::UnorderedElementsAreArray(sorted));
}

}
}
