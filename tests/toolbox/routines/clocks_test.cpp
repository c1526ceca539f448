/*
 * Time is moved by hand to check a clock that ignores the time scale and an interpolator that
 * spreads amounts over time.
 */
#include "toolbox/routines/clocks.h"

#include <gmock/gmock.h>

#include "engine/error.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::toolbox {
namespace {

TEST(RealtimeClock, TicksWithRealTimeOnly) {
    engine::World world;
    const engine::World::Use use(world);
    auto& device = engine::The<engine::Clock>();
    device.SetTimeScale(0);
    std::vector<float> ticks;
    RealtimeClock clock([&](float seconds) { ticks.push_back(seconds); });
    clock.Start();
    device.Advance(0.5);
    clock.Update();
    clock.Update();
    // Setting the calendar time back must not count; the next tick is the 0.25 that really passed.
    device.SetUtcNow(device.UtcNow() - engine::TimeSpan::FromHours(1));
    device.Advance(0.25);
    clock.Update();
    clock.Stop();
    device.Advance(10);
    clock.Update();
    clock.Start();
    device.Advance(2);
    clock.Update();
    EXPECT_THAT(ticks, testing::ElementsAre(0.5f, 0.25f, 2.0f));
}

TEST(NumberInterpolator, HandsOutEachAmountOverItsDuration) {
    NumberInterpolator interpolator;
    interpolator.AddAnimation(100, 2);
    interpolator.AddAnimation(-50, 1);
    EXPECT_EQ(interpolator.GetDelta(0.5f), 0);
    // The first amount gives 50 for this second. The second has half a second left and gives -25,
    // which makes 25. Over the whole run the deltas add up to 100 - 50.
    EXPECT_EQ(interpolator.GetDelta(1), 25);
    EXPECT_EQ(interpolator.ClipCount(), 1);
    EXPECT_EQ(interpolator.GetDelta(3), 25);
    EXPECT_FALSE(interpolator.IsRunning());
    EXPECT_EQ(interpolator.GetDelta(1), 0);
    EXPECT_THROW(interpolator.AddAnimation(1, 0), engine::Error);
}

}
}
