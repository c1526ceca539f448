/*
 * Vibrates while a trigger is held and shows the state on screen. Pressing registers a vibration
 * and keeps its handle, and releasing or closing gives that handle back. The handle thus also
 * tells whether the trigger is active, and ShowState derives the visible indicator from it and the
 * intensity, so it has to run after each change of the handle.
 */
#include "cheats/debug/vibration_test_dialog.h"

#include <utility>

#include "core/messaging/global_context.h"
#include "ui/dialogs/toast.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;

// Intensities above this count as strong; 0.9 itself does not.
constexpr float strongFrom = 0.9f;

void VibrationTestDialog::Describe(engine::Description<VibrationTestDialog>& d) {
    using D = VibrationTestDialog;
    d.Base<ui::ADialog>()
        .Fields<&D::strengthSlider, &D::vibrationTrigger, &D::closeButton, &D::vibrationIndicator, &D::vibrateOn,
                &D::vibrateOnMax, &D::vibrateOff>();
}

void VibrationTestDialog::InitializeView() {
    using engine::EEventTriggerType;
    // Adapts a method without parameters to the trigger's listeners, which receive a pointer.
    const auto call = [&](auto operation) {
        return engine::Bind(this, [this, operation](const engine::Pointer&) { (this->*operation)(); });
    };
    vibrationTrigger->AddListener(EEventTriggerType::PointerDown, call(&VibrationTestDialog::OnStartVibration));
    vibrationTrigger->AddListener(EEventTriggerType::PointerUp, call(&VibrationTestDialog::OnStopVibration));
    closeButton->OnClick.Add(engine::Bind<&VibrationTestDialog::RequestClose>(this));
    // Set before the listener is added, so this first value is not reported back to the dialog.
    strengthSlider->SetValue(intensity);
    strengthSlider->OnValueChanged.Add(engine::Bind(this, [this](float value) { intensity = value; }));
    // Without intensity control the slider is hidden, and the intensity keeps its initial 0.5.
    strengthSlider->Object().SetActive(GetService<ui::VibrationService>()->HasIntensityControl());
    ShowState();
}

void VibrationTestDialog::OnStartVibration() {
    const auto vibrations = GetService<ui::VibrationService>();
    if (!vibrations->CanVibrate()) {
        const ui::FixedLocalizedText message("Vibrations disabled! Check settings.");
        return core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(message));
    }
    // A second press while one is active must not register another vibration, since its handle
    // would overwrite the first, which could then no longer be stopped.
    if (handle) return;
    handle = vibrations->RegisterVibration(-1, 0, intensity);
    // Doubled above the threshold to make strong vibrations stand out: 0.5 gives 7.5, 0.9 gives
    // 13.5 and 1 gives 30.
    const float reach = 15 * intensity * (intensity > strongFrom ? 2 : 1);
    vibrationIndicator->StartShaking({reach, reach, 0}, 0.025f);
    ShowState();
}

void VibrationTestDialog::OnStopVibration() {
    // The exchange empties the handle, so a release followed by closing the dialog stops the
    // vibration only once.
    if (handle) GetService<ui::VibrationService>()->StopVibration(std::exchange(handle, {}));
    vibrationIndicator->StopShaking();
    ShowState();
}

void VibrationTestDialog::ShowState() {
    const bool isStrong = intensity > strongFrom;
    // Exactly one of the three objects is active: the off state without a handle, otherwise the
    // normal or the strong one.
    vibrateOff->SetActive(!handle);
    vibrateOn->SetActive(handle && !isStrong);
    vibrateOnMax->SetActive(handle && isStrong);
}

}
