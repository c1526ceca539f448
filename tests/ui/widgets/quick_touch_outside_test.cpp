/*
 * Checks that QuickTouchOutside reports presses and taps beyond its object, and falls silent when
 * it is disabled.
 */
#include "ui/widgets/quick_touch_outside.h"

#include <gmock/gmock.h>

#include "engine/ui/finger.h"

namespace quintara::ui {
namespace {

using engine::SceneObject;

using QuickTouchOutsideTest = engine::TouchTest;

TEST_F(QuickTouchOutsideTest, HearsOfTouchesOutsideOfIt) {
    SceneObject& menu = AddPanel("menu", {100, 100, 300, 300});
    SceneObject& entry = AddPanel("entry", {50, 50, 100, 50}, &menu);
    auto& outside = menu.Add<QuickTouchOutside>();
    std::string told;
    outside.OnTouchStartOutside.Add([&] { told += "start "; });
    outside.OnTapOutside.Add([&] { told += "tap "; });
    // The entry is a child of the menu, so a touch on it counts as inside and tells nothing.
    finger.Tap(entry);
    EXPECT_EQ(told, "");
    finger.Down({700, 700});
    EXPECT_EQ(told, "start ");
    finger.Up();
    EXPECT_EQ(told, "start tap ");
    outside.SetEnabled(false);
    finger.Tap(AddPanel("elsewhere", {600, 600, 100, 100}));
    EXPECT_EQ(told, "start tap ");
}

}
}
