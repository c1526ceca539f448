#pragma once

#include <vector>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "ui/sound/audio_signals.h"

namespace quintara::ui {

class AAudioDefinition;

// A sound that was started. After its end nothing can be done with it, and no harm.
struct AudioPlayerHandle {
    int id = 0;  // 0: no sound

    explicit operator bool() const { return id != 0; }
    friend bool operator==(AudioPlayerHandle, AudioPlayerHandle) = default;
};

// Plays all sounds of the game. How loud one is heard is its own volume times that of its category times the master
// volume; the player sets the latter two.
//
//     GetService<AudioPlayerService>()->PlaySound(definition.openAudio->GetAudioClip());
class AudioPlayerService : public core::IService {
public:
    AudioPlayerService();
    ~AudioPlayerService() override;

    // Without a definition or a clip there is an error in the log, and no sound. One that loops plays until stopped.
    AudioPlayerHandle PlaySound(const AAudioDefinition* audioDefinition,
                                EAudioCategory category = EAudioCategory::Effect, bool loop = false);
    AudioPlayerHandle PlaySound(const AAudioDefinition* audioDefinition, bool loop) {
        return PlaySound(audioDefinition, EAudioCategory::Effect, loop);
    }
    void StopSound(AudioPlayerHandle handle);
    void StopAllSounds();

    void SetAudioVolume(AudioPlayerHandle handle, float newVolume);
    // Moves the volume in steps. What is to stop at the end does so also when another movement took over.
    void SweepAudioVolume(AudioPlayerHandle handle, float targetVolume, float duration, bool stopOnFinish);
    void SetAudioTrackPosition(AudioPlayerHandle handle, float time);  // in seconds
    float GetAudioTrackPosition(AudioPlayerHandle handle);

    float GetVolume(EAudioCategory category) const { return options.GetVolume(category); }
    void SetVolume(EAudioCategory category, float newVolume);  // and stores it
    bool IsMuted(EAudioCategory category) const;
    void SetOptions(const AudioPlayerOptions& newOptions) { options = newOptions; }  // before anything plays

    // All is silent while anybody holds the sound disabled.
    void SetAudioEnabled(const engine::Living& anchor, bool isEnabled);
    bool IsAudioEnabled() const { return isAudioEnabled; }

    bool isLogEnabled = false;  // tells of each sound that starts or stops

private:
    struct Entry;

    Entry* Find(AudioPlayerHandle handle);
    Entry* GetAudio(AudioPlayerHandle handle);  // warns when there is no handle
    float SourceVolume(EAudioCategory category, float volume) const;
    void UpdateVolume();
    void OnSweep(AudioPlayerHandle handle, float newVolume, bool isFinished);

    AudioPlayerOptions options;
    core::AnchoredBool isAudioEnabled{true};
    std::vector<Entry> activeSounds;
    int lastHandleId = 0;
};

}
