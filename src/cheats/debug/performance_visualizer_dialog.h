/*
 * Declares a dialog whose controls hold the choices until they are confirmed, when they are
 * gathered into a mode and a configuration and sent to the visualizer.
 */
#pragma once

#include <vector>

#include "cheats/debug/performance_visualizer.h"
#include "engine/ui/image.h"
#include "engine/ui/input/dropdown.h"
#include "engine/ui/input/slider.h"
#include "ui/dialogs/adialog.h"

namespace quintara::cheats {

// Lets a developer choose what the performance visualizer shows.
class PerformanceVisualizerDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<PerformanceVisualizerDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;

private:
    void OnModeChanged(int index);
    void OnOpacityChanged(float value);
    void Confirm();

    // The selected index serves as the number of the enumerator; for basicDetailsAllowed, 1 means
    // yes.
    engine::Ref<engine::Dropdown> mode, fpsLevel, memoryLevel, audioLevel, deviceLevel, basicDetailsAllowed;
    engine::Ref<engine::Slider> opacitySlider;
    engine::Ref<engine::Button> confirmButton, abortButton;
    engine::Ref<engine::Image> opacitySample;
    std::vector<engine::Ref<engine::SceneObject>> basicOptions, advancedOptions;  // only shown in the respective mode

    EPerformanceVisualizer visualizerMode = EPerformanceVisualizer::Advanced;
    // Loaded again on each opening and replaced on confirmation. Moving a control doesn't change
    // it.
    PerformanceVisualizerConfig config;
};

}
