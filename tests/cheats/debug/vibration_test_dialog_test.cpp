/*
 * Holds and releases the trigger of the vibration dialog and compares the indicator and the
 * recorded haptic calls. Services are bound by hand, with a fake haptics object that writes each
 * call as text into a list owned by the test. The view is loaded below a canvas whose dialog
 * controller then opens the dialog by signal.
 */
#include "cheats/debug/vibration_test_dialog.h"

#include <gmock/gmock.h>

#include "app/classes.h"
#include "app/services/game_options_service.h"
#include "ui/dialogs/dialog_test.h"
#include "ui/vibration/fake_haptics.h"

namespace quintara::cheats {
namespace {

using testing::ElementsAre;

TEST(VibrationTestDialog, ShakesWhileItsTriggerIsHeld) {
    StoringWorld world;
    toolbox::RegisterClasses();
    app::RegisterClasses();
    ui::RegisterClasses();
    engine::Classes::Register<VibrationTestDialog>();
    BindService(std::make_shared<ui::DialogControllerService>());
    BindService(std::make_shared<app::GameOptionsService>("gameOptions"));
    ui::HapticCalls calls;
    BindService(std::make_shared<ui::VibrationService>(std::make_unique<ui::FakeHaptics>(calls, true)));

    auto& screen = engine::NewObject("screen");
    screen.Add<engine::Canvas>();
    auto& view = Instantiate(engine::The<engine::Assets>().LoadTemplate("dialogs/vibration_test"), &screen);
    auto& controller = screen.Add<ui::DialogController>();
    world.Frames(1);
    core::GlobalContext::GetSignal<ui::OpenDialogSignal>().Dispatch<VibrationTestDialog>();
    // Gives the dialog time to open before the finger touches its trigger.
    world.Frames(30);

    engine::Finger finger(world);
    const auto isShown = [&](const char* name) { return view.Find("Panel/Indicator/Shaken")->Find(name)->IsActive(); };
    EXPECT_TRUE(isShown("Off"));
    finger.Down(*view.Find("Panel/Trigger"));
    EXPECT_TRUE(isShown("On"));
    finger.Up();
    EXPECT_TRUE(isShown("Off"));
    // Taking the list out and leaving it empty lets the second half see only its own calls.
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre("start 127", "stop"));

    // The full slider value of 1 must arrive as strength 255 and switch the indicator from On to
    // Strong.
    view.Find("Panel/Strength")->Get<engine::Slider>()->SetValue(1);
    finger.Down(*view.Find("Panel/Trigger"));
    EXPECT_TRUE(isShown("Strong"));
    // The finger is still down here, so closing the dialog has to stop the vibration by itself.
    controller.CloseDialog<VibrationTestDialog>();
    EXPECT_THAT(calls, ElementsAre("start 255", "stop"));
}

}
}
