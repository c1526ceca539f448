/*
 * Replaces the vibration service by one whose motor is simulated: each vibration becomes a toast
 * with its length and level. Code that fetches the service afterwards needs no change to use it.
 */
#include "cheats/debug/vibration_debugger.h"

#include "core/messaging/global_context.h"
#include "ui/dialogs/toast.h"
#include "ui/vibration/vibration_service.h"

namespace quintara::cheats {

namespace {

class EditorVibrator : public engine::Haptics {
public:
    // Reports a motor and amplitude control whatever the device has, so that neither answer is a
    // reason to skip a vibration or its level.
    bool HasVibrator() const override { return true; }
    bool HasAmplitudeControl() const override { return true; }

    // Start has no duration of its own, so the toast shows 1000 ms for it.
    void Start(int level) override { Vibrate(1000, level); }
    void Vibrate(std::int64_t milliseconds, int level) override {
        const ui::FixedLocalizedText text(engine::Format("Vibrate {0}ms @ {1}", milliseconds, level));
        core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(text));
    }
};

}

void VibrationDebugger::Describe(engine::Description<VibrationDebugger>& d) {
    d.Base<Component>().Call<&VibrationDebugger::ShowVibrations>("ShowVibrations");
}

void VibrationDebugger::ShowVibrations() {
    core::GlobalContext::Services().Bind(std::make_shared<ui::VibrationService>(std::make_unique<EditorVibrator>()),
                                         true);
}

}
