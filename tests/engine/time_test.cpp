#include "engine/time.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>
#include <string>

namespace quintara::engine {
namespace {

// Rules of their own instead of the name of a place, so that the test needs no time zone data.
struct NewYorkDevice {
    NewYorkDevice() { Set("EST5EDT,M3.2.0,M11.1.0"); }
    ~NewYorkDevice() { Set(before); }

    static void Set(const std::string& zone) {
        zone.empty() ? unsetenv("TZ") : setenv("TZ", zone.c_str(), 1);
        tzset();
    }

    const std::string before = std::getenv("TZ") ? std::getenv("TZ") : "";
};

TEST(Clock, TellsTheLocalTimeOfOtherDates) {
    const NewYorkDevice device;
    Clock clock;
    clock.FollowDevice();
    EXPECT_EQ(clock.ToLocal(DateTime::FromParts(2026, 1, 15, 3)), DateTime::FromParts(2026, 1, 14, 22));
    EXPECT_EQ(clock.ToLocal(DateTime::FromParts(2026, 7, 15, 3)), DateTime::FromParts(2026, 7, 14, 23));
}

}
}
