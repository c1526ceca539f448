/*
 * Shows sheets in several ways and checks that each one ends with a single callback, be it
 * dismissed, answered or counted down, and that an open sheet keeps the back key from the game.
 */
#include "sdk/sheet.h"

#include "platform/platform_world.h"
#include "ui/dialogs/keystroke_listener.h"

namespace quintara::sdk {
namespace {

using SheetTest = platform::PlatformTest;

TEST_F(SheetTest, EachSheetEndsExactlyOnce) {
    std::string heard;
    const auto show = [&](const std::string& name) {
        // The callbacks run after this lambda has returned, so they hold their own copy of the
        // name.
        Sheet::Show({.title = name,
                     .countdown = 2,
                     .buttons = {{"Go", [&heard, name](const std::string&) { heard += name + " pressed, "; }}},
                     .onCountedDown = [&heard, name] { heard += name + " over, "; },
                     .onDismissed = [&heard, name] { heard += name + " dismissed, "; }});
    };
    show("replaced");
    // Showing a sheet while another is open dismisses the former one.
    show("closed");
    CloseSheet();
    show("answered");
    Press("Go");
    show("left alone");
    // Five frames of a second each go well past the countdown of 2, so a second ending would be
    // heard too.
    devices.Frames(5, 1);
    EXPECT_EQ(heard, "replaced dismissed, closed dismissed, answered pressed, left alone over, ");
    EXPECT_FALSE(Sheet::Current());
}

TEST_F(SheetTest, TakesTheBackKeyFromTheGame) {
    int backs = 0;
    platform::GetSignal<app::BackButtonPressedSignal>().AddListener([&] { ++backs; });
    engine::NewObject("Keys").Add<ui::KeystrokeListener>();
    Sheet::Show({.title = "Help"});
    // The first press closes the sheet and goes no further; the second one reaches the signal.
    engine::The<engine::Application>().OnBackKey();
    EXPECT_FALSE(Sheet::Current());
    EXPECT_EQ(backs, 0);
    engine::The<engine::Application>().OnBackKey();
    EXPECT_EQ(backs, 1);
}

}
}
