/*
 * Base for the platform tests that lets them act as a player would. Pausing and returning are
 * dispatched as signals, while taps are sent as pointer events at screen positions and so depend
 * on the layout. Press and CloseSheet find their target on the current sheet and leave the rest to
 * Tap.
 */
#pragma once

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "backend/devices.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input/input.h"
#include "engine/ui/label.h"
#include "sdk/sheet.h"

namespace quintara::platform {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// A device with the real core context, in English, before its login.
class PlatformTest : public testing::Test {
protected:
    // Members are initialised in the order of their declaration, so the language is set before
    // devices is built. Moving this below devices would break that.
    struct English {
        English() { setenv("LC_ALL", "en_US.UTF-8", 1); }
    } english;

    void GoToBackground() { GetSignal<app::ApplicationPauseChangedSignal>().Dispatch(true); }
    void ComeBack() { GetSignal<app::ApplicationPauseChangedSignal>().Dispatch(false); }

    static std::string SheetTitle() { return sdk::Sheet::Current() ? sdk::Sheet::Current()->Content().title : ""; }

    void Tap(const engine::SceneObject& object) {
        devices.Frames(1);  // for the layout
        const engine::Transform& transform = object.GetTransform();
        const auto middle =
            engine::ViewOf(object).ToScreen(transform.LocalToWorld().Point(transform.LocalRect().Center()));
        // Down and Up get a frame each, so that the press is handled before the release arrives.
        for (const auto phase : {engine::EPointerPhase::Down, engine::EPointerPhase::Up}) {
            The<engine::Input>().Add(engine::PointerEvent{0, phase, middle});
            devices.Frames(1);
        }
    }
    // A failed assertion leaves only this function, and the calling test goes on.
    void Press(const std::string& text) {
        ASSERT_TRUE(sdk::Sheet::Current());
        for (auto* label : sdk::Sheet::Current()->Object().Find("Panel/Buttons")->GetAllBelow<engine::Label>()) {
            if (label->Text() == text) return Tap(label->Object());
        }
        FAIL() << "the sheet has no button " << text;
    }
    // A sheet has to be open, as nothing checks for it here.
    void CloseSheet() { Tap(*sdk::Sheet::Current()->Object().Find("Panel/Close")); }

    Devices devices;
};

}
