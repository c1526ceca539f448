/*
 * Declares a widget with two sound switches and the controller that ties it to the audio system.
 * The widget knows nothing of the audio service: it reports a category and a flag through one
 * callback. The controller supplies that callback on registering and clears it on unregistering.
 */
#pragma once

#include "engine/callback.h"
#include "ui/sound/audio_signals.h"
#include "ui/widgets/awidget_controller.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::meta {

// The switches for music and for sound effects.
class SoundsOptionWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SoundsOptionWidget>& d);

    void SetSettingChangedCallback(engine::Callback<ui::EAudioCategory, bool> callback) {
        settingChangedCallback = std::move(callback);
    }
    void SetCategoryState(ui::EAudioCategory category, bool isActivated);  // ignores the category All

protected:
    void InitializeWidget() override;

private:
    // The toggle reports only on or off, so the category is added here, and one callback can serve
    // both switches.
    void OnBackgroundChanged(bool isOn) { settingChangedCallback(ui::EAudioCategory::Background, isOn); }
    void OnEffectsChanged(bool isOn) { settingChangedCallback(ui::EAudioCategory::Effect, isOn); }

    engine::Ref<ui::ToggleWidget> backgroundSoundsToggle, effectSoundsToggle;
    // Belongs to the controller's registration. It is replaced as a whole, so there is one
    // receiver at a time.
    engine::Callback<ui::EAudioCategory, bool> settingChangedCallback;
};

// Connects the switches to the audio player.
class SoundsOptionWidgetController
    : public engine::WithoutFields<SoundsOptionWidgetController, ui::AWidgetController<SoundsOptionWidget>> {
protected:
    void RegisterAtWidget(SoundsOptionWidget& options) override;
    void UnregisterFromWidget(SoundsOptionWidget& options) override { options.SetSettingChangedCallback(nullptr); }
};

}
