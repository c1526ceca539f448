/*
 * Checks that a full screen at rest costs neither layout nor drawing over 30 frames, and that one
 * change brings both back.
 */
#include "ui/full_screen.h"

#include <gtest/gtest.h>

#include "engine/draw/painter.h"
#include "engine/ui/stage.h"

namespace quintara::ui {
namespace {

struct LayoutCounter : engine::Component, engine::ILayoutController {
    void OnLayout(int) override { ++layouts; }
    int layouts = 0;
};

TEST(FullScreen, IdleItLaysNothingOutAndDrawsNothing) {
    FullScreen screen;
    auto& counter = screen.grid.Children()[20]->Find("Header")->Add<LayoutCounter>();
    engine::Painter painter;
    auto& stage = engine::The<engine::Stage>();
    stage.SetPainter(&painter);
    // Adding the counter disturbs the layout itself, so that settles before counting starts.
    screen.world.Frames(3);
    counter.layouts = 0;
    for (int i = 0; i < 30; ++i) {
        screen.world.Frames(1);
        EXPECT_FALSE(stage.HasDrawn()) << i;
    }
    EXPECT_EQ(counter.layouts, 0);
    screen.Change();
    screen.world.Frames(1);
    EXPECT_GT(counter.layouts, 0);
    EXPECT_TRUE(stage.HasDrawn());
}

}
}
