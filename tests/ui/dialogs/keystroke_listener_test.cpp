/*
 * Checks how the Escape key becomes a BackButtonPressedSignal. Two listeners and a repeated key
 * event must still give one signal for a press, and an active guided tutorial must hold it back.
 */
#include "ui/dialogs/keystroke_listener.h"

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/core_services.h"
#include "engine/draw/window.h"
#include "engine/ui/input/input.h"

namespace quintara::ui {
namespace {

using core::GlobalContext::GetSignal;
using engine::NewObject;

struct FakeTutorial : IGuidedTutorial {
    bool IsGuidedTutorialActive() const override { return isActive; }
    bool IsDialogueTutorialActive() const override { return false; }
    bool isActive = false;
};

TEST(KeystrokeListener, TellsOnceOfThePressedBackKey) {
    TestWorld world;
    const auto tutorial = std::make_shared<FakeTutorial>();
    int told = 0;
    GetSignal<app::BackButtonPressedSignal>().AddListener([&] { ++told; });
    NewObject("keys").Add<KeystrokeListener>();
    NewObject("again").Add<KeystrokeListener>();
    const auto press = [&] {
        for (const bool isRepeat : {false, true}) {
            // The press and its key repeat arrive in the same frame, so counting repeats would
            // give more than one.
            engine::The<engine::Input>().Add(engine::KeyEvent{"Escape", true, isRepeat, true, false, false});
        }
        world.Frames(1);
        return std::exchange(told, 0);
    };
    EXPECT_EQ(press(), 1);
    // The first press ran before this binding, so the key has to work without a tutorial service
    // as well as with an inactive one.
    BindService<IGuidedTutorial>(tutorial);
    EXPECT_EQ(press(), 1);
    tutorial->isActive = true;
    EXPECT_EQ(press(), 0);
}

}
}
