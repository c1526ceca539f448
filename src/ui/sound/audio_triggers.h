#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/audio/audio_clip.h"
#include "engine/signal.h"
#include "engine/ui/image.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::ui {

class AAudioProvider;

// Stops the sounds with `stopOnFinishMatch`. Raised when a match has finished.
class StopMatchSoundsSignal : public engine::Signal<> {};

// The base of components that play a sound at a certain event. Each subclass has its own name for `provider` in data.
class AudioControllerComponent : public engine::Component {
public:
    static void Describe(engine::Description<AudioControllerComponent>& d);
    void Play();  // does not stop an earlier sound
    void Stop();  // stops the last sound

protected:
    void OnStarted() override;
    void OnDestroyed() override;

    const AAudioProvider* provider = nullptr;

private:
    void PlayNow();

    bool loop = false;
    bool stopOnDestroy = true;
    bool stopOnSceneChanged = false;
    bool stopOnFinishMatch = false;
    float delay = 0;
    AudioPlayerHandle handle;
};

class AudioControllerComponent_OnAwake : public AudioControllerComponent {
public:
    static void Describe(engine::Description<AudioControllerComponent_OnAwake>& d);

protected:
    void OnCreated() override { Play(); }
};

class ACC_OnEnable : public AudioControllerComponent {
public:
    static void Describe(engine::Description<ACC_OnEnable>& d);

protected:
    void OnEnabled() override;
    void OnDisabled() override;  // does not stop the sound
};

// Plays whenever the dialog on its object opens.
class ACC_OnDialogOpen : public AudioControllerComponent {
public:
    static void Describe(engine::Description<ACC_OnDialogOpen>& d);

protected:
    void OnCreated() override;
};

// Plays when particles reach the target of the attractor on its object, but at most every two seconds.
class ACC_ParticleAttractor : public AudioControllerComponent {
public:
    static void Describe(engine::Description<ACC_ParticleAttractor>& d);

protected:
    void OnCreated() override;

private:
    void OnParticleReached();

    double nextPlayTime = 0;
};

// Plays when an animator enters a state. Other states can stop the sound.
class ACC_AnimationStateListener : public AudioControllerComponent {
public:
    static void Describe(engine::Description<ACC_AnimationStateListener>& d);

protected:
    void OnCreated() override;

private:
    void OnStateEntered();

    engine::Ref<engine::Animator> animator;
    std::string animationStateName;
    bool shouldPlay = true;
    std::vector<std::string> stopAnimationStates;
    bool deactivateOnMatchFinish = false;  // never plays again after the match has finished
};

// Plays at each tick of the LongPressButton on its object.
class AudioControllerComponent_LongPressButton : public engine::Component {
public:
    static void Describe(engine::Description<AudioControllerComponent_LongPressButton>& d);

protected:
    void OnStarted() override;

private:
    void OnTick();

    const AAudioProvider* tickAudio = nullptr;
};

class AudioControllerComponent_PlayOnStart : public engine::Component {
public:
    static void Describe(engine::Description<AudioControllerComponent_PlayOnStart>& d);
    void Play();
    void Stop();

protected:
    void OnStarted() override;
    void OnDestroyed() override { Stop(); }

private:
    struct Audio {
        static void Describe(engine::Description<Audio>& d);

        bool repeat = false;  // loops until it is stopped
        const AAudioProvider* audioProvider = nullptr;
    };

    bool playOnStart = true;
    EAudioCategory category = EAudioCategory::All;
    Audio audio;
    AudioPlayerHandle audioHandle;
};

// Plays when the toggle on its object changes.
class ToggleAudioController : public engine::Component {
public:
    static void Describe(engine::Description<ToggleAudioController>& d);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnToggled(bool isActivated);

    const AAudioProvider* activatedAudio = nullptr;
    const AAudioProvider* deactivatedAudio = nullptr;
};

// When its state is entered or left, stops the sounds that the AnimationKeyAudioPlayer on the animator's object has
// started.
class StopAllAudioSMB : public engine::StateBehaviour {
public:
    static void Describe(engine::Description<StopAllAudioSMB>& d);
    void OnStateEntered(engine::Animator& animator, const engine::AnimatorState&, int) const override;
    void OnStateLeft(engine::Animator& animator, const engine::AnimatorState&, int) const override;

protected:
    virtual void Stop(engine::Animator& animator) const;

private:
    bool onEnter = false, onExit = false;
};

class StopAudioSMB : public StopAllAudioSMB {  // stops only the sound of one provider
public:
    static void Describe(engine::Description<StopAudioSMB>& d);

protected:
    void Stop(engine::Animator& animator) const override;

private:
    const AAudioProvider* provider = nullptr;
};

// Turns the master volume on and off.
class AudioToggleButton : public engine::Component {
public:
    static void Describe(engine::Description<AudioToggleButton>& d);
    void ToggleSound();

protected:
    void OnStarted() override;

private:
    void Show();

    engine::Ref<engine::SceneObject> audioOn, audioOff;
    bool isOn = true;
};

// Plays a clip directly, independent of the volume settings.
class ButtonSound : public engine::Component {
public:
    static void Describe(engine::Description<ButtonSound>& d);
    void PlaySoud();

protected:
    void OnStarted() override;

private:
    engine::AudioClip* sound = nullptr;
};

// Pauses and continues all sounds. They are paused at the start.
class ToggleSound : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<ToggleSound>& d);
    void soundToggle();
    void OnFrame() override;

protected:
    void OnStarted() override;

private:
    std::optional<bool> shownMuted;
    engine::Ref<engine::Image> soundSprite;
    engine::Sprite mutedSoundSprite, unmutedSoundSprite;
    engine::Color mutedTintColor, unmutedTintColor;
};

}
