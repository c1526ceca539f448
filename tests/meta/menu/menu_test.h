/*
 * Gives menu tests a running game to act on, with taps and the back key as input and the texts on
 * screen as output. The helpers let simulated frames pass instead of real time, and look up
 * dialogs and services on each call, as a reload replaces the menu.
 */
#pragma once

#include <gmock/gmock.h>

#include "app/scenes/game_scenes.h"
#include "app/services/run_faults.h"
#include "engine/ui/input/input.h"
#include "engine/ui/stage.h"
#include "meta/menu/main_dialog.h"
#include "meta/menu/menu_action_service.h"
#include "startup/started_devices.h"

namespace quintara::meta {

// A new player on the map tab of the real menu. A logged exception fails the test.
class MenuTest : public testing::Test {
protected:
    MenuTest() {
        devices.StartGame();
        Wait(1);
    }
    // Runs before the devices are destroyed. A test that provokes exceptions has to set their
    // number.
    ~MenuTest() override { EXPECT_THAT(faults.Exceptions(), testing::SizeIs(expectedExceptions)); }

    static ui::DialogController& Dialogs() {
        return *core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    }
    static MainDialog& Main() { return *Dialogs().GetDialog<MainDialog>(false); }
    static MenuActionService& Actions() { return *core::GlobalContext::GetService<MenuActionService>(); }
    template<class T> static T& Find() { return *engine::Ref(engine::The<engine::SceneSystem>().FindActive<T>()); }

    // Counts 60 frames a second and rounds to the nearest, so 0.3 seconds are 18 frames.
    void Wait(double seconds) { devices.Frames(static_cast<int>(seconds * 60 + 0.5)); }
    void Back() {
        engine::The<engine::Application>().OnBackKey();
        Wait(0.5);
    }
    void Tap(const engine::SceneObject& object) {
        const engine::Transform& transform = object.GetTransform();
        const auto place =
            engine::ViewOf(object).ToScreen(transform.LocalToWorld().Point(transform.LocalRect().Center()));
        // Press and release need a frame each to be seen as two steps. They go through the input,
        // unlike a direct OnClick.
        for (const auto phase : {engine::EPointerPhase::Down, engine::EPointerPhase::Up}) {
            engine::The<engine::Input>().Add(engine::PointerEvent{0, phase, place});
            devices.Frames(1);
        }
        Wait(0.5);
    }
    void ReloadMenu() {
        core::GlobalContext::GetSignal<app::LoadSceneSignal>().Dispatch(
            {.scene = app::Scenes::Menu, .showCurtain = true});
        // The scene being left is called "Menu" too, so loading gets five frames to begin before
        // the wait for that name.
        devices.Frames(5);
        devices.AwaitScene("Menu");
    }

    // The texts of the visible labels below an object, from back to front.
    static std::vector<std::string> ShownTexts(const engine::Component& part) {
        std::vector<std::string> texts;
        for (const engine::PlacedGraphic& placed : engine::The<engine::Stage>().Survey()) {
            const auto* const label = dynamic_cast<const engine::Label*>(placed.graphic);
            // Labels that are fully transparent are left out, though the stage still lists them.
            if (label && placed.alpha > 0 && label->Object().IsBelow(part.Object())) texts.push_back(label->Text());
        }
        return texts;
    }

    StartedDevices devices;
    app::RunFaults faults;
    std::size_t expectedExceptions = 0;
};

}
