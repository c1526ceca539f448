/*
 * Checks truncation and both midpoint roundings of floats at a given number of decimals.
 */
#include "core/common/math_extensions.h"

#include <gtest/gtest.h>

namespace quintara::core {
namespace {

TEST(MathExtensions, CutsAndRoundsToDecimals) {
    // 0.125 and 1.0625 are exact in binary and so true ties: 0.125 gives 0.12 to even, 0.13 away
    // from zero. 0.29f lies just below 0.29, so truncation gives 0.28.
    const struct {
        float value;
        int decimals;
        float truncated, toEven, awayFromZero;
    } cases[] = {
        {2.5f, 0, 2, 2, 3},
        {-2.5f, 0, -2, -2, -3},
        {0.29f, 2, 0.28f, 0.29f, 0.29f},
        {0.125f, 2, 0.12f, 0.12f, 0.13f},
        {1.0625f, 3, 1.062f, 1.062f, 1.063f},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(MathExtensions::Truncate(c.value, c.decimals), c.truncated) << c.value;
        EXPECT_EQ(MathExtensions::Round(c.value, c.decimals), c.toEven) << c.value;
        EXPECT_EQ(MathExtensions::Round(c.value, c.decimals, MidpointRounding::AwayFromZero), c.awayFromZero)
            << c.value;
    }
}

}
}
