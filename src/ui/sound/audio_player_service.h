#pragma once

#include <vector>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "ui/sound/audio_signals.h"

namespace quintara::ui {

class AAudioDefinition;

// A handle of a started sound. It is safe to use after the sound has ended.
struct AudioPlayerHandle {
    int id = 0;  // 0: no sound

    explicit operator bool() const { return id != 0; }
    friend bool operator==(AudioPlayerHandle, AudioPlayerHandle) = default;
};

// Plays all sounds of the game. The volume of a sound is its own volume times that of its category times the master
// volume. The player sets the latter two.
//
//     GetService<AudioPlayerService>()->PlaySound(definition.openAudio->GetAudioClip());
class AudioPlayerService : public core::IService {
public:
    AudioPlayerService();
    ~AudioPlayerService() override;

    // If there is no definition or clip, logs an error and plays nothing. A looping sound plays until it is stopped.
    AudioPlayerHandle PlaySound(const AAudioDefinition* audioDefinition,
                                EAudioCategory category = EAudioCategory::Effect, bool loop = false);
    AudioPlayerHandle PlaySound(const AAudioDefinition* audioDefinition, bool loop) {
        return PlaySound(audioDefinition, EAudioCategory::Effect, loop);
    }
    void StopSound(AudioPlayerHandle handle);
    void StopAllSounds();

    void SetAudioVolume(AudioPlayerHandle handle, float newVolume);
    // Changes the volume in steps. With `stopOnFinish` the sound stops at the end, even if another sweep has replaced
    // this one.
    void SweepAudioVolume(AudioPlayerHandle handle, float targetVolume, float duration, bool stopOnFinish);
    void SetAudioTrackPosition(AudioPlayerHandle handle, float time);  // in seconds
    float GetAudioTrackPosition(AudioPlayerHandle handle);

    float GetVolume(EAudioCategory category) const { return options.GetVolume(category); }
    void SetVolume(EAudioCategory category, float newVolume);  // also saves it
    bool IsMuted(EAudioCategory category) const;
    // Must be called before the first sound.
    void SetOptions(const AudioPlayerOptions& newOptions) { options = newOptions; }

    // The sound is off while at least one anchor has disabled it.
    void SetAudioEnabled(const engine::Living& anchor, bool isEnabled);
    bool IsAudioEnabled() const { return isAudioEnabled; }

    bool isLogEnabled = false;  // logs each sound that starts or stops

private:
    struct Entry;

    Entry* Find(AudioPlayerHandle handle);
    Entry* GetAudio(AudioPlayerHandle handle);  // logs a warning if the handle is invalid
    float SourceVolume(EAudioCategory category, float volume) const;
    void UpdateVolume();
    void OnSweep(AudioPlayerHandle handle, float newVolume, bool isFinished);

    AudioPlayerOptions options;
    core::AnchoredBool isAudioEnabled{true};
    std::vector<Entry> activeSounds;
    int lastHandleId = 0;
};

}
