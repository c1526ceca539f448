/*
 * Checks how the visualizer config is read from stored text and how the fps display measures frame
 * rates. Reading is tested as a round trip from text to config and back, which also pins the
 * written format.
 */
#include "cheats/debug/performance_visualizer.h"

#include "cheats/classes.h"
#include "cheats/debug/fps_display.h"
#include "engine/scenes.h"
#include "ui/dialogs/dialog_test.h"

namespace quintara::cheats {
namespace {

// An unreadable number, nan or a missing field discards the whole text for the defaults, while an
// interval that is merely too large is cut: 7 becomes 1 and the other fields survive.
TEST(PerformanceVisualizerConfig, ReadsWhatAnyDeviceHasStored) {
    const TestWorld world;
    const struct {
        const char *stored, *read;
    } cases[] = {
        {"", "2;4;4;4;0.3;False"},
        {"0;0;4;1;0.5;True", "0;0;4;1;0.5;True"},
        {"0;0;4;1;0,5;true", "0;0;4;1;0.5;True"},  // a device with a decimal comma
        {"2;4;4;4;7;False", "2;4;4;4;1;False"},
        {"0;0;0;0;nan;False", "2;4;4;4;0.3;False"},
        {"0;0;x;0;0.3;False", "2;4;4;4;0.3;False"},
        {"0;0;0;0;0.5", "2;4;4;4;0.3;False"},
    };
    for (const auto& c : cases) EXPECT_EQ(PerformanceVisualizerConfig::FromText(c.stored).ToText(), c.read) << c.stored;
}

using FpsDisplayTest = ui::DialogTest;

TEST_F(FpsDisplayTest, MeasuresRealFramesAlsoWhileTheGameIsPaused) {
    RegisterClasses();
    auto& display = *Instantiate(engine::The<engine::Assets>().LoadTemplate("cheats/fps_display")).Get<FpsDisplay>();
    EXPECT_EQ(display.AverageFps(), 0);
    world.Frames(60, 1.0 / 50);
    engine::The<engine::Clock>().SetTimeScale(0);
    // These ten frames last no time and must leave no trace: the lowest and the highest rate both
    // stay at 50.
    world.Frames(10, 0);
    world.Frames(60, 1.0 / 50);
    EXPECT_EQ(display.LowestFps(), 50);
    EXPECT_EQ(display.HighestFps(), 50);
    EXPECT_EQ(display.AverageFps(), 50);
}

}
}
