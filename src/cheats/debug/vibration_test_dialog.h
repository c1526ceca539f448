/*
 * Declares a dialog for testing vibrations, whose handle and intensity are shared by its press,
 * release and display methods.
 */
#pragma once

#include "app/assets/transform_views.h"
#include "engine/ui/input/event_trigger.h"
#include "engine/ui/input/slider.h"
#include "ui/dialogs/adialog.h"
#include "ui/vibration/vibration_service.h"

namespace quintara::cheats {

// Lets developers try out intensities: the device vibrates while the trigger is held, and an indicator shakes.
class VibrationTestDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<VibrationTestDialog>& d);

protected:
    void InitializeView() override;
    // Closing while the trigger is held may leave no release to react to, so the vibration is
    // ended here too.
    void OnClose() override { OnStopVibration(); }

private:
    void OnStartVibration();
    void OnStopVibration();
    void ShowState();

    engine::Ref<engine::Slider> strengthSlider;
    engine::Ref<engine::EventTrigger> vibrationTrigger;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<app::TransformShake> vibrationIndicator;
    engine::Ref<engine::SceneObject> vibrateOn, vibrateOnMax, vibrateOff;

    // Empty while no vibration started by this dialog is active.
    ui::VibrationHandle handle;
    // Follows the slider, but is read only when the trigger is pressed.
    float intensity = 0.5f;
};

}
