/*
 * Edits the visualizer's settings through dropdowns and a slider. InitializeView fills the
 * controls and connects the handlers, OnOpen copies the current configuration into them, and
 * Confirm builds a new one from them and sends it by signal. The dialog never calls the visualizer
 * to change it, and closing without Confirm sends nothing.
 */
#include "cheats/debug/performance_visualizer_dialog.h"

#include "core/messaging/global_context.h"

namespace quintara::cheats {

using engine::Bind;
using engine::EnumNames;

void PerformanceVisualizerDialog::Describe(engine::Description<PerformanceVisualizerDialog>& d) {
    using Dialog = PerformanceVisualizerDialog;
    d.Base<ADialog>()
        .Fields<&Dialog::mode, &Dialog::fpsLevel, &Dialog::memoryLevel, &Dialog::audioLevel, &Dialog::deviceLevel,
                &Dialog::basicDetailsAllowed, &Dialog::opacitySlider, &Dialog::opacitySample, &Dialog::confirmButton,
                &Dialog::abortButton, &Dialog::basicOptions, &Dialog::advancedOptions>();
}

void PerformanceVisualizerDialog::InitializeView() {
    // The option index is cast to and from the enumerator throughout the dialog, so the names must
    // be in the order of the enumerators' values.
    mode->SetOptions(EnumNames<EPerformanceVisualizer>());
    for (const auto& level : {fpsLevel, memoryLevel, audioLevel, deviceLevel}) {
        level->SetOptions(EnumNames<EModuleState>());
    }
    // The order matters: index 1 is read as allowed in Confirm and set for it in OnOpen.
    basicDetailsAllowed->SetOptions({"Disabled", "Enabled"});
    opacitySlider->SetRange(0, 1);
    confirmButton->OnClick.Add(Bind<&PerformanceVisualizerDialog::Confirm>(this));
    abortButton->OnClick.Add(Bind<&PerformanceVisualizerDialog::RequestClose>(this));
    mode->OnValueChanged.Add(Bind<&PerformanceVisualizerDialog::OnModeChanged>(this));
    opacitySlider->OnValueChanged.Add(Bind<&PerformanceVisualizerDialog::OnOpacityChanged>(this));
}

void PerformanceVisualizerDialog::OnOpen() {
    config = PerformanceVisualizer::Instance().GetConfig();
    opacitySlider->SetValue(config.Opacity);
    // Called directly so that the sample is right even if setting the slider reports no change,
    // for example when it already has this value.
    OnOpacityChanged(config.Opacity);
    mode->SetValue(static_cast<int>(visualizerMode));
    fpsLevel->SetValue(static_cast<int>(config.Fps));
    memoryLevel->SetValue(static_cast<int>(config.Memory));
    audioLevel->SetValue(static_cast<int>(config.Audio));
    deviceLevel->SetValue(static_cast<int>(config.Device));
    basicDetailsAllowed->SetValue(config.AllowBasicDetails ? 1 : 0);
    // Shows the matching options in any case, for the same reason as with the opacity.
    OnModeChanged(static_cast<int>(visualizerMode));
}

// For None both groups are hidden, as neither comparison holds.
void PerformanceVisualizerDialog::OnModeChanged(int index) {
    const auto chosen = static_cast<EPerformanceVisualizer>(index);
    for (const auto& option : basicOptions) option->SetActive(chosen == EPerformanceVisualizer::Basic);
    for (const auto& option : advancedOptions) option->SetActive(chosen == EPerformanceVisualizer::Advanced);
}

// Uses black with the chosen opacity, the same colour that PerformanceMonitor gives its
// background.
void PerformanceVisualizerDialog::OnOpacityChanged(float value) { opacitySample->SetColor({0, 0, 0, value}); }

void PerformanceVisualizerDialog::Confirm() {
    visualizerMode = static_cast<EPerformanceVisualizer>(mode->Value());
    const auto level = [](const engine::Ref<engine::Dropdown>& chosen) {
        return static_cast<EModuleState>(chosen->Value());
    };
    // The values follow the order of the fields in PerformanceVisualizerConfig. The first four
    // have the same type, so the compiler wouldn't notice if two were swapped.
    config = {level(fpsLevel),    level(memoryLevel),     level(audioLevel),
              level(deviceLevel), opacitySlider->Value(), basicDetailsAllowed->Value() == 1};
    core::GlobalContext::GetSignal<SetPerformanceVisualizerSignal>().Dispatch(visualizerMode, config);
    RequestClose();
}

}
