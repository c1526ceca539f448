/*
 * Links two switches to the audio categories for background and effects. A change by the player
 * goes from the toggle through the widget's callback into SetAudioVolumeSignal. In the other
 * direction, the controller reads the mute state from the audio service when it registers and sets
 * the switches to match.
 */
#include "meta/settings/sounds_option_widget.h"

#include "core/messaging/global_context.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::meta {

using ui::EAudioCategory;

void SoundsOptionWidget::Describe(engine::Description<SoundsOptionWidget>& d) {
    d.Base<AWidget>().Fields<&SoundsOptionWidget::backgroundSoundsToggle, &SoundsOptionWidget::effectSoundsToggle>();
}

void SoundsOptionWidget::InitializeWidget() {
    backgroundSoundsToggle->OnChanged.Add(engine::Bind<&SoundsOptionWidget::OnBackgroundChanged>(this));
    effectSoundsToggle->OnChanged.Add(engine::Bind<&SoundsOptionWidget::OnEffectsChanged>(this));
}

void SoundsOptionWidget::SetCategoryState(EAudioCategory category, bool isActivated) {
    if (category == EAudioCategory::Background) backgroundSoundsToggle->SetState(isActivated);
    if (category == EAudioCategory::Effect) effectSoundsToggle->SetState(isActivated);
}

void SoundsOptionWidgetController::RegisterAtWidget(SoundsOptionWidget& options) {
    // The callback is in place before the states are set, so a change event raised by SetState
    // would find it and only repeat the state just read.
    options.SetSettingChangedCallback([](EAudioCategory category, bool isOn) {
        // The switch knows two volumes, full and silent: on sends 1.0 and off sends 0.0.
        core::GlobalContext::GetSignal<ui::SetAudioVolumeSignal>().Dispatch(category, isOn ? 1.0f : 0.0f);
    });
    const auto audio = core::GlobalContext::GetService<ui::AudioPlayerService>();
    for (const EAudioCategory category : {EAudioCategory::Background, EAudioCategory::Effect}) {
        // The switch shows the opposite of muted, so a muted category appears as off.
        options.SetCategoryState(category, !audio->IsMuted(category));
    }
}

}
