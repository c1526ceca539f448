/*
 * Draws from a RandomGenerator with fixed seeds and checks the numbers, the usage count and the
 * point where its randomizers begin. The literal sample pins the sequence itself, so another
 * algorithm would fail here even if its numbers were just as random.
 */
#include "app/services/random_generator.h"

#include <gmock/gmock.h>

#include <list>

#include "app/core_services.h"

namespace quintara::app {
namespace {

using testing::ElementsAre;

class RandomGeneratorTest : public testing::Test {
protected:
    StoringWorld world;
};

TEST_F(RandomGeneratorTest, CountsWhatItGivesAndOnlyThat) {
    RandomGenerator random("1", 42);
    EXPECT_EQ(random.NextInt(), 1434747710);
    EXPECT_EQ(random.Range(5, 5), 5);
    EXPECT_EQ(random.GetRandom(std::vector<int>()), 0);
    EXPECT_EQ(random.GetRandom(std::list<int>{7}), 7);
    EXPECT_THROW(random.Range(1, 0), engine::OutOfRangeError);
    random.CreateRandomizer<int>({1, 2, 3}).GetRandom();
    // Six statements have called the generator by now, yet the count is 3, so a call does not
    // count merely because it was made.
    EXPECT_EQ(random.UsageCount(), 3);

    random.SetSeed(42);
    // SetSeed starts the sequence again, hence the same number as at first, but the count runs on
    // from 3 to 4.
    EXPECT_EQ(random.NextInt(), 1434747710);
    EXPECT_EQ(random.UsageCount(), 4);
}

TEST_F(RandomGeneratorTest, FloatsStayBelowOne) {
    RandomGenerator random("1", 801560);  // the float nearest to its sixteenth sample is 1
    for (int i = 0; i < 15; ++i) random.NextFloat();
    const float largest = random.NextFloat();
    EXPECT_LT(largest, 1);
    // As a float this bound is about 0.99999988, and a single float, about 0.99999994, lies
    // between it and 1. The sample has to be that one.
    EXPECT_GT(largest, 0.9999999f);
}

TEST_F(RandomGeneratorTest, RandomizersBeginAtTheStartOfTheSequence) {
    for (const int seed : {0, 9}) {
        RandomGenerator random("1", seed);
        const std::vector<int> items{1, 2, 3, 4, 5, 6, 7, 8, 9};
        const int first = random.CreateRandomizer(items).GetRandom();
        // This draw moves the generator on, yet the randomizer created after it still gives the
        // first item again.
        EXPECT_EQ(random.GetRandom(items), first);
        EXPECT_EQ(random.CreateRandomizer(items).GetRandom(), first);
    }
}

TEST_F(RandomGeneratorTest, SeedsAndIdsOfOneMomentDiffer) {
    RandomGenerator random("GameRandomizer");
    const int seed = random.GenerateSeed();
    EXPECT_EQ(random.GenerateSeed(), seed + 1);
    // The constructor without a seed took the number just before the first generated one, so both
    // draw on the same run of numbers.
    EXPECT_EQ(random.Seed(), seed - 1);
}

}
}
