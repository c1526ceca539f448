#pragma once

#include <map>

#include "engine/component.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::engine {
class Animator;
}

namespace quintara::ui {

class AAudioProvider;

// Plays a sound when the button on its object is clicked.
class AudioControllerComponent_Button : public engine::Component {
public:
    static void Describe(engine::Description<AudioControllerComponent_Button>& d);

    const AAudioProvider* AudioProviderAny() const { return anyAudio; }
    void SetAudioProviderAny(const AAudioProvider* provider) { anyAudio = provider; }

protected:
    void OnStarted() override;

private:
    void OnClicked();

    const AAudioProvider* anyAudio = nullptr;
    const AAudioProvider* clickedAudio = nullptr;  // if set, played instead of `anyAudio`
};

// Plays sounds for events of animation clips, and stops them when their dialog has closed.
class AnimationKeyAudioPlayer : public engine::Component {
public:
    static void Describe(engine::Description<AnimationKeyAudioPlayer>& d);

    void PlayAudio(const AAudioProvider* provider) { Play(provider, EAudioCategory::Effect, false); }
    void PlayAudioWithLoop(const AAudioProvider* provider) { Play(provider, EAudioCategory::Effect, true); }
    void PlayAudioAsMusic(const AAudioProvider* provider) { Play(provider, EAudioCategory::Background, false); }
    void StopAudio(const AAudioProvider* provider);
    void FadeOutAudio(const AAudioProvider* provider);
    void StopAll();

protected:
    void OnStarted() override;

private:
    void Play(const AAudioProvider* provider, EAudioCategory category, bool loop);

    std::map<const AAudioProvider*, AudioPlayerHandle> handles;  // the last sound of each provider
};

namespace SoundUtility {

// Stops the sounds of the AnimationKeyAudioPlayers on the animator's object.
void StopAllSounds(const engine::Animator& animator);

}

}
