/*
 * Plays and stops sounds when something happens on an object, such as a dialog opening or an
 * animator entering a state. The subclasses of AudioControllerComponent subscribe to their event
 * and end in its Play, which checks the provider, waits for the delay and keeps the handle that
 * Stop needs later. Other components call PlayAny themselves or change the master volume through a
 * signal. ButtonSound and ToggleSound use engine::Sounds directly and so bypass the audio player.
 */
#include "ui/sound/audio_triggers.h"

#include <utility>

#include "app/scenes/game_scenes.h"
#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "engine/audio/sounds.h"
#include "engine/log.h"
#include "engine/time.h"
#include "engine/ui/input/button.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/animation/particle_attractor.h"
#include "ui/dialogs/adialog.h"
#include "ui/sound/audio_components.h"
#include "ui/sound/sound_access.h"
#include "ui/widgets/long_press_button.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::ui {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;

void AudioControllerComponent::Describe(engine::Description<AudioControllerComponent>& d) {
    using D = AudioControllerComponent;
    d.Base<Component>()
        .Fields<&D::loop, &D::stopOnDestroy, &D::stopOnSceneChanged, &D::stopOnFinishMatch, &D::delay>()
        .Call<&D::Play>("Play")
        .Call<&D::Stop>("Stop");
}

// The two flags are read once, here, so changing them later has no effect. A subclass that
// overrides OnStarted has to call this one, or its sound ignores scene changes and the end of a
// match.
void AudioControllerComponent::OnStarted() {
    if (stopOnSceneChanged) {
        GetSignal<app::BeforeChangingSceneSignal>().AddListener(engine::Bind<&AudioControllerComponent::Stop>(this));
    }
    if (stopOnFinishMatch) {
        GetSignal<StopMatchSoundsSignal>().AddListener(engine::Bind<&AudioControllerComponent::Stop>(this));
    }
}

void AudioControllerComponent::OnDestroyed() {
    if (stopOnDestroy) Stop();
}

void AudioControllerComponent::Play() {
    // Delays of up to 0.01 seconds count as none: 0.005 plays at once, while 0.5 waits for a
    // timer, and the handle is set when PlayNow runs.
    constexpr float shortestDelay = 0.01f;
    if (!provider) return engine::Log::Error("Missing audio file in: {0}", Object().name);
    if (delay <= shortestDelay) return PlayNow();
    GetService<app::TimerService>()->AddTimer(engine::Bind<&AudioControllerComponent::PlayNow>(this), delay);
}

void AudioControllerComponent::PlayNow() { handle = PlayAny(provider, EAudioCategory::Effect, loop); }
// The handle is emptied before the call. If a scene change and then OnDestroyed both stop the
// sound, the second call passes an empty handle and not one that was already used.
void AudioControllerComponent::Stop() { StopSound(std::exchange(handle, {})); }

void AudioControllerComponent_OnAwake::Describe(engine::Description<AudioControllerComponent_OnAwake>& d) {
    d.Base<AudioControllerComponent>().Field<&AudioControllerComponent_OnAwake::provider>("onAwakeAudio");
}

void ACC_OnEnable::Describe(engine::Description<ACC_OnEnable>& d) {
    d.Base<AudioControllerComponent>().Field<&ACC_OnEnable::provider>("onEnableAudio");
}

void ACC_OnEnable::OnEnabled() {
    core::LogManager::GetLogger<ACC_OnEnable>().LogDebug("Enabling Object {0}!", Object().name);
    Play();
}

void ACC_OnEnable::OnDisabled() {
    core::LogManager::GetLogger<ACC_OnEnable>().LogDebug("Disabling Object {0}!", Object().name);
}

void ACC_OnDialogOpen::Describe(engine::Description<ACC_OnDialogOpen>& d) {
    d.Base<AudioControllerComponent>().Field<&ACC_OnDialogOpen::provider>("onEnableAudio");
}

// Without an ADialog on the object nothing is subscribed. The lambda drops the dialog argument,
// which Play does not take.
void ACC_OnDialogOpen::OnCreated() {
    auto* const dialog = Object().Get<ADialog>();
    if (dialog) dialog->OnOpenAction.Add(engine::Bind(this, [this](ADialog&) { Play(); }));
}

void ACC_ParticleAttractor::Describe(engine::Description<ACC_ParticleAttractor>& d) {
    d.Base<AudioControllerComponent>().Field<&ACC_ParticleAttractor::provider>("reachedPositionAudio");
}

void ACC_ParticleAttractor::OnCreated() {
    auto* const attractor = Object().Get<toolbox::ParticleAttractorModule>();
    if (!attractor) return;
    attractor->OnParticleReachedTarget.Add(engine::Bind<&ACC_ParticleAttractor::OnParticleReached>(this));
}

// Arrivals within two seconds of an accepted one are dropped. If one is accepted at 10.0,
// nextPlayTime becomes 12.0: an arrival at 11.5 is ignored and does not prolong the wait, and one
// at 12.0 plays. The start value of 0 lets the first arrival through.
void ACC_ParticleAttractor::OnParticleReached() {
    constexpr double secondsBetween = 2;
    const double now = The<engine::Clock>().SecondsSinceStart();
    if (now < nextPlayTime) return;
    nextPlayTime = now + secondsBetween;
    Play();
}

void ACC_AnimationStateListener::Describe(engine::Description<ACC_AnimationStateListener>& d) {
    using D = ACC_AnimationStateListener;
    d.Base<AudioControllerComponent>()
        .Field<&D::provider>("audioProvider")
        .Fields<&D::animator, &D::animationStateName, &D::shouldPlay, &D::stopAnimationStates>()
        .Field<&D::deactivateOnMatchFinish>("deactivateonMatchFinish");
}

// Entering animationStateName goes through OnStateEntered and depends on shouldPlay, while the
// stop states call Stop directly and work even when shouldPlay is off. Without an animator nothing
// is subscribed here, not even the match signal.
void ACC_AnimationStateListener::OnCreated() {
    constexpr auto entered = toolbox::EAnimatorStateEventTypes::StateEntered;
    if (!animator) return;
    toolbox::AddEventListener(*animator, entered, animationStateName,
                              engine::Bind<&ACC_AnimationStateListener::OnStateEntered>(this));
    for (const std::string& state : stopAnimationStates) {
        toolbox::AddEventListener(*animator, entered, state, engine::Bind<&AudioControllerComponent::Stop>(this));
    }
    // This just bars later plays. For a running sound to be stopped by this component at the same
    // signal, stopOnFinishMatch must be set too.
    if (deactivateOnMatchFinish) {
        GetSignal<StopMatchSoundsSignal>().AddListenerOnce(engine::Bind(this, [this] { shouldPlay = false; }));
    }
}

void ACC_AnimationStateListener::OnStateEntered() {
    if (shouldPlay) Play();
}

void AudioControllerComponent_LongPressButton::Describe(
    engine::Description<AudioControllerComponent_LongPressButton>& d) {
    d.Base<Component>().Fields<&AudioControllerComponent_LongPressButton::tickAudio>();
}

void AudioControllerComponent_LongPressButton::OnStarted() {
    auto* const button = Object().Get<LongPressButton>();
    if (button) button->OnTick.Add(engine::Bind<&AudioControllerComponent_LongPressButton::OnTick>(this));
}

// The returned handle is dropped, so the sounds of quick ticks can overlap and cannot be stopped
// from here.
void AudioControllerComponent_LongPressButton::OnTick() { PlayAny(tickAudio); }

void AudioControllerComponent_PlayOnStart::Audio::Describe(engine::Description<Audio>& d) {
    d.Field<&Audio::repeat>("Repeat").Field<&Audio::audioProvider>("AudioProvider");
}

void AudioControllerComponent_PlayOnStart::Describe(engine::Description<AudioControllerComponent_PlayOnStart>& d) {
    using D = AudioControllerComponent_PlayOnStart;
    d.Base<Component>().Fields<&D::playOnStart, &D::category, &D::audio>().Call<&D::Play>("Play").Call<&D::Stop>(
        "Stop");
}

void AudioControllerComponent_PlayOnStart::OnStarted() {
    if (playOnStart) Play();
}

// A missing provider is skipped silently, unlike in AudioControllerComponent::Play, which logs an
// error. The category comes from data here, whereas the other class plays everything as Effect.
void AudioControllerComponent_PlayOnStart::Play() {
    if (audio.audioProvider) audioHandle = PlayAny(audio.audioProvider, category, audio.repeat);
}

void AudioControllerComponent_PlayOnStart::Stop() { StopSound(std::exchange(audioHandle, {})); }

void ToggleAudioController::Describe(engine::Description<ToggleAudioController>& d) {
    d.Base<Component>()
        .Field<&ToggleAudioController::activatedAudio>("audioProviderActivated")
        .Field<&ToggleAudioController::deactivatedAudio>("audioProviderDeactivated");
}

// Has to stay paired with the removal in OnDisabled. Otherwise each further activation would add
// the listener again.
void ToggleAudioController::OnEnabled() {
    auto* const toggle = Object().Get<ToggleWidget>();
    if (toggle) toggle->OnChanged.Add(engine::Bind<&ToggleAudioController::OnToggled>(this));
}

void ToggleAudioController::OnDisabled() {
    auto* const toggle = Object().Get<ToggleWidget>();
    if (toggle) toggle->OnChanged.Remove(engine::Bind<&ToggleAudioController::OnToggled>(this));
}

void ToggleAudioController::OnToggled(bool isActivated) { PlayAny(isActivated ? activatedAudio : deactivatedAudio); }

void StopAllAudioSMB::Describe(engine::Description<StopAllAudioSMB>& d) {
    d.Base<StateBehaviour>().Fields<&StopAllAudioSMB::onEnter, &StopAllAudioSMB::onExit>();
}

// The virtual Stop decides what is stopped. StopAudioSMB overrides just that and inherits the
// handling of onEnter and onExit.
void StopAllAudioSMB::OnStateEntered(engine::Animator& animator, const engine::AnimatorState&, int) const {
    if (onEnter) Stop(animator);
}

void StopAllAudioSMB::OnStateLeft(engine::Animator& animator, const engine::AnimatorState&, int) const {
    if (onExit) Stop(animator);
}

void StopAllAudioSMB::Stop(engine::Animator& animator) const { SoundUtility::StopAllSounds(animator); }

void StopAudioSMB::Describe(engine::Description<StopAudioSMB>& d) {
    d.Base<StopAllAudioSMB>().Fields<&StopAudioSMB::provider>();
}

void StopAudioSMB::Stop(engine::Animator& animator) const {
    if (auto* const player = animator.Object().Get<AnimationKeyAudioPlayer>()) player->StopAudio(provider);
}

void AudioToggleButton::Describe(engine::Description<AudioToggleButton>& d) {
    using D = AudioToggleButton;
    d.Base<Component>().Fields<&D::audioOn, &D::audioOff>().Call<&D::ToggleSound>("ToggleSound");
}

void AudioToggleButton::OnStarted() {
    isOn = GetService<AudioPlayerService>()->GetVolume(EAudioCategory::All) > 0;
    Show();
}

// Switching on sets the master volume to 1 and not to its earlier value. At 0.3 the button starts
// as on, the first call sets 0 and the second sets 1.
void AudioToggleButton::ToggleSound() {
    isOn = !isOn;
    GetSignal<SetAudioVolumeSignal>().Dispatch(EAudioCategory::All, isOn ? 1 : 0);
    Show();
}

void AudioToggleButton::Show() {
    audioOn->SetActive(isOn);
    audioOff->SetActive(!isOn);
}

void ButtonSound::Describe(engine::Description<ButtonSound>& d) {
    d.Base<Component>().Fields<&ButtonSound::sound>().Call<&ButtonSound::PlaySoud>("PlaySoud");
}

void ButtonSound::OnStarted() {
    if (auto* const button = Object().Get<engine::Button>()) {
        button->OnClick.Add(engine::Bind<&ButtonSound::PlaySoud>(this));
    }
}

void ButtonSound::PlaySoud() {
    if (sound) The<engine::Sounds>().Play(*sound);
}

void ToggleSound::Describe(engine::Description<ToggleSound>& d) {
    using D = ToggleSound;
    d.Base<Component>()
        .Fields<&D::soundSprite, &D::mutedSoundSprite, &D::unmutedSoundSprite, &D::mutedTintColor,
                &D::unmutedTintColor>()
        .Call<&D::soundToggle>("soundToggle");
}

void ToggleSound::OnStarted() { The<engine::Sounds>().SetPaused(true); }

void ToggleSound::soundToggle() {
    auto& sounds = The<engine::Sounds>();
    sounds.SetPaused(!sounds.IsPaused());
}

void ToggleSound::OnFrame() {
    const bool isMuted = The<engine::Sounds>().IsPaused();
    // The pause state is polled, because it belongs to the shared engine::Sounds and can change
    // without soundToggle. In the first frame shownMuted is empty, which equals neither true nor
    // false, so sprite and colour are set once at the start. Later frames return here unless the
    // state has changed.
    if (std::exchange(shownMuted, isMuted) == isMuted) return;
    soundSprite->SetSprite(isMuted ? mutedSoundSprite : unmutedSoundSprite);
    soundSprite->SetColor(isMuted ? mutedTintColor : unmutedTintColor);
}

}
