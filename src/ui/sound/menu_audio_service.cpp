/*
 * Loops the menu music from the start, stops it when a match begins to load and plays it again if
 * the loading is aborted. Whether audioHandle is set tells the methods if there is music to stop
 * or fade.
 */
#include "ui/sound/menu_audio_service.h"

#include "app/scenes/match_loading_signals.h"
#include "core/messaging/global_context.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::ui {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void MenuAudioService::Describe(engine::Description<MenuAudioService>& d) {
    d.Base<Component>().Fields<&MenuAudioService::audio>();
}

void MenuAudioService::OnStarted() {
    Play();
    GetSignal<app::MatchLoadingStartedSignal>().AddListener(engine::Bind<&MenuAudioService::Stop>(this));
    GetSignal<app::MatchLoadingAbortedSignal>().AddListener(engine::Bind<&MenuAudioService::Play>(this));
}

void MenuAudioService::Play() {
    // A set handle means that the music already runs, so repeated calls do not layer it.
    if (!audio || audioHandle) return;
    audioHandle = GetService<AudioPlayerService>()->PlaySound(audio->GetAudioClip(), EAudioCategory::Background, true);
}

void MenuAudioService::Stop() {
    if (audioHandle) GetService<AudioPlayerService>()->StopSound(std::exchange(audioHandle, {}));
}

// The handle stays set after a fade to 0. A later fade to 1 therefore works on the same sound, and
// Play does not start a second one.
void MenuAudioService::FadeTo(float volume, float seconds) {
    if (audioHandle) GetService<AudioPlayerService>()->SweepAudioVolume(audioHandle, volume, seconds, false);
}

}
