/*
 * Pins the number sequence of SubtractiveRandom to fixed values and checks the Randomizer bag:
 * equal seeds give equal picks, unseeded bags differ, and a removing pick takes one item out. The
 * bag tests run in a world made current by the fixture.
 */
#include "core/common/randomizer.h"

#include <gtest/gtest.h>

#include <climits>

#include "engine/error.h"
#include "engine/world.h"

namespace quintara::core {
namespace {

// These numbers must never change: matches between devices and stored replays depend on them.
TEST(SubtractiveRandom, GivesTheSameNumbersOnEveryDevice) {
    // The sign of a seed is dropped, and INT_MIN, whose absolute value no int can hold, counts as
    // INT_MAX. INT_MAX and 0 agree in two numbers and part at the third.
    const struct {
        int seed;
        std::vector<int> first;
        unsigned sumOfMany;
    } cases[] = {
        {0, {1559595546, 1755192844, 1649316166}, 1644335360u},
        {42, {1434747710, 302596119, 269548474}, 633948381u},
        {-42, {1434747710, 302596119, 269548474}, 633948381u},
        {INT_MAX, {1559595546, 1755192844, 1649316172}, 1252801296u},
        {INT_MIN, {1559595546, 1755192844, 1649316172}, 1252801296u},
    };
    for (const auto& c : cases) {
        SubtractiveRandom random(c.seed);
        for (const int expected : c.first) EXPECT_EQ(random.Next(), expected) << c.seed;
        SubtractiveRandom again(c.seed);
        unsigned sum = 0;
        // Multiplying by 31 makes the sum depend on the order, and unsigned overflow wraps by
        // definition, so one number can stand for 100,000 draws.
        for (int i = 0; i < 100'000; ++i) sum = sum * 31 + static_cast<unsigned>(again.Next());
        EXPECT_EQ(sum, c.sumOfMany) << c.seed;
    }
}

TEST(SubtractiveRandom, StaysInItsBounds) {
    SubtractiveRandom random(7);
    for (const int expected : {3, 8, 6, 0, 3, 6, 0, 9}) EXPECT_EQ(random.Next(10), expected);
    // The width of this range does not fit an int. The calls continue one sequence, so the loops
    // cannot be reordered without new numbers.
    for (const int expected : {1811545598, -964263067, -955236129, -1893982467}) {
        EXPECT_EQ(random.Next(INT_MIN, INT_MAX), expected);
    }
    for (const int expected : {1, -3, 1, -5}) EXPECT_EQ(random.Next(-5, 3), expected);
    EXPECT_EQ(random.Next(5, 5), 5);
    EXPECT_THROW(random.Next(1, 0), engine::OutOfRangeError);
    EXPECT_THROW(random.Next(-1), engine::OutOfRangeError);
}

class RandomizerTest : public testing::Test {
protected:
    // Leaves the bag empty, so the same randomizer can be filled and picked from again.
    static std::vector<int> PickAll(Randomizer<int>& randomizer) {
        randomizer.AddItems({1, 2, 3, 4, 5, 6, 7, 8, 9});
        randomizer.Shuffle();
        std::vector<int> picked;
        while (randomizer.ItemCount() > 0) picked.push_back(randomizer.GetRandomAndRemove());
        return picked;
    }

    engine::World world;
    engine::World::Use use{world};
};

TEST_F(RandomizerTest, PicksTheSameWithTheSameSeedAlsoWithSeedZero) {
    // Zero has to count as a seed; taken for not set, it would give the two bags different picks.
    for (const int seed : {0, 5}) {
        Randomizer<int> first, second;
        first.SetSeed(seed);
        second.SetSeed(seed);
        EXPECT_EQ(second.GetRandom(), 0);  // an empty bag draws no random number
        second.SetSeed(seed);
        const auto picked = PickAll(first);
        EXPECT_EQ(picked, PickAll(second));
        EXPECT_NE(picked, PickAll(first));  // the random sequence has continued
    }
}

TEST_F(RandomizerTest, PicksDifferentlyWithoutASeed) {
    Randomizer<int> first, second;
    EXPECT_NE(PickAll(first), PickAll(second));
}

TEST_F(RandomizerTest, TakesOutTheFirstOfEqualItems) {
    // One of the two equal items goes per pick; the third pick finds the bag empty and returns 0.
    Randomizer<int> randomizer({4, 4});
    EXPECT_EQ(randomizer.GetRandomAndRemove(), 4);
    EXPECT_EQ(randomizer.ItemCount(), 1);
    EXPECT_EQ(randomizer.GetRandomAndRemove(), 4);
    EXPECT_EQ(randomizer.GetRandomAndRemove(), 0);
}

}
}
