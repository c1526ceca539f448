/*
 * Connects buttons and animation clips to the sound functions. The button component plays one
 * provider per click. The animation component stores the handle of what it plays under the
 * provider, so that later events can stop or fade that sound by naming the same provider.
 * StopAll() empties this map and runs when the dialog above closes or through SoundUtility.
 */
#include "ui/sound/audio_components.h"

#include "engine/animation/animator.h"
#include "engine/log.h"
#include "engine/ui/input/button.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_renderer.h"
#include "ui/sound/sound_access.h"

namespace quintara::ui {

void AudioControllerComponent_Button::Describe(engine::Description<AudioControllerComponent_Button>& d) {
    // The keys are given apart from the member names, so a member can be renamed while its key
    // stays.
    d.Base<Component>()
        .Field<&AudioControllerComponent_Button::anyAudio>("audioProvider_any")
        .Field<&AudioControllerComponent_Button::clickedAudio>("audioProvider_buttonClicked");
}

void AudioControllerComponent_Button::OnStarted() {
    auto* const button = Object().Get<engine::Button>();
    if (button) button->OnClick.Add(engine::Bind<&AudioControllerComponent_Button::OnClicked>(this));
}

void AudioControllerComponent_Button::OnClicked() { PlayAny(clickedAudio ? clickedAudio : anyAudio); }

void AnimationKeyAudioPlayer::Describe(engine::Description<AnimationKeyAudioPlayer>& d) {
    using D = AnimationKeyAudioPlayer;
    d.Base<Component>()
        .Call<&D::PlayAudio>("PlayAudio")
        .Call<&D::PlayAudioWithLoop>("PlayAudioWithLoop")
        .Call<&D::PlayAudioAsMusic>("PlayAudioAsMusic")
        .Call<&D::StopAudio>("StopAudio")
        .Call<&D::FadeOutAudio>("FadeOutAudio")
        .Call<&D::StopAll>("StopAll");
}

void AnimationKeyAudioPlayer::OnStarted() {
    // Without a dialog above, nothing here stops the sounds automatically, and a loop runs until
    // an event or StopAllSounds() ends it.
    auto* const dialog = Object().GetAbove<ADialog>();
    if (dialog) dialog->Renderer().OnClosed.Add(engine::Bind<&AnimationKeyAudioPlayer::StopAll>(this));
}

void AnimationKeyAudioPlayer::Play(const AAudioProvider* provider, EAudioCategory category, bool loop) {
    if (!provider) return engine::Log::Error("Missing audio file in: {0}", Object().name);
    // A second call with the same provider replaces the handle, so StopAudio() and FadeOutAudio()
    // act on the newest sound.
    handles[provider] = PlayAny(provider, category, loop);
}

void AnimationKeyAudioPlayer::StopAudio(const AAudioProvider* provider) {
    if (!provider) return engine::Log::Error("Missing audio file in: {0}", Object().name);
    // The handle stays in the map, which does no harm because handles may outlive their sounds.
    if (const auto found = handles.find(provider); found != handles.end()) StopSound(found->second);
}

void AnimationKeyAudioPlayer::FadeOutAudio(const AAudioProvider* provider) {
    // A null provider needs no check here: Play() never stores one, so the search finds nothing.
    const auto found = handles.find(provider);
    auto* const player = FindAudioPlayer();
    // Sweeps down to volume 0 and then stops the sound, so that it does not go on silently.
    if (player && found != handles.end()) player->SweepAudioVolume(found->second, 0, 1, true);
}

void AnimationKeyAudioPlayer::StopAll() {
    for (const auto& [provider, handle] : handles) StopSound(handle);
    handles.clear();
}

void SoundUtility::StopAllSounds(const engine::Animator& animator) {
    for (auto* const player : animator.Object().GetAll<AnimationKeyAudioPlayer>()) player->StopAll();
}

}
