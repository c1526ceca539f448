/*
 * Checks that the backend's milliseconds become dates and come back unchanged, and that values out
 * of range end at the limits of a date.
 */
#include <gmock/gmock.h>

#include "app/core_services.h"
#include "app/services/date_time_utility.h"

namespace quintara::app {
namespace {

class DateTimeUtilityTest : public testing::Test {
protected:
    StoringWorld world;
};

TEST_F(DateTimeUtilityTest, TimesOfTheBackendGoThereAndBack) {
    using namespace DateTimeUtility;
    // A billion seconds are about 31.7 years, which lead from 1970 to 2001.
    const auto date = MillisToDateTime(1'000'000'000'123);
    EXPECT_EQ(date.GetParts().year, 2001);
    EXPECT_EQ(DateTimeToMillis(date), 1'000'000'000'123);
    EXPECT_EQ(DateTimeToMillis(BaseDate - engine::TimeSpan(9000)), 0);
    EXPECT_EQ(MillisToDateTime(INT64_MAX).GetParts().year, 9999) << "what a broken answer may hold";
    EXPECT_EQ(MillisToDateTime(INT64_MIN), engine::DateTime());
}

}
}
