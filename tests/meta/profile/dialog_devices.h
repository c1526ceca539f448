#pragma once

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "engine/ui/label.h"
#include "startup/started_devices.h"

namespace quintara::meta {

// A logged-in player on the real server, in a scene that has nothing but the dialogs.
struct DialogDevices : testing::Test, StartedDevices {
    DialogDevices() {
        Login();
        engine::The<engine::SceneSystem>().Load("Dialogs");
        Frames(5);
    }

    template<class D> D& Open(ui::ContextOf<D> context = nullptr) {
        ui::OpenDialog<D>(std::move(context));
        Frames(30);
        return dynamic_cast<D&>(Front());
    }
    static ui::ADialog& Front() {
        return *engine::Ref(
            core::GlobalContext::GetService<ui::DialogControllerService>()->Controller()->GetForegroundDialog());
    }
    static std::vector<std::string> TextsBelow(const engine::SceneObject& object) {
        std::vector<std::string> texts;
        for (const auto* label : object.GetAllBelow<engine::Label>(false)) texts.push_back(label->Text());
        return texts;
    }
    // As a player does who wants to go on: some pages of a dialog are left only by their button.
    static void TapOn() {
        for (auto* button : Front().Object().GetAllBelow<engine::Button>(false)) {
            if (button->Object().name == "Continue") return button->OnClick();
        }
        core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
    }
    void Back() {
        core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
        Frames(30);
    }
};

}
