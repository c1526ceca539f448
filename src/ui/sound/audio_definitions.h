#pragma once

#include <vector>

#include "engine/assets.h"
#include "engine/audio/audio_clip.h"

namespace quintara::ui {

// A sound with its settings. Read each value only once per playback, because it may be random.
class AAudioDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<AAudioDefinition>& d) { d.Base<Asset>(); }
    virtual engine::AudioClip* AudioClip() const { return nullptr; }
    virtual float Volume() const { return 1; }
    virtual float Pitch() const { return 1; }
};

class AudioDefinition : public AAudioDefinition {
public:
    static void Describe(engine::Description<AudioDefinition>& d);
    engine::AudioClip* AudioClip() const override { return audioClip; }
    float Volume() const override { return volume; }
    float Pitch() const override { return pitch; }

    float pitch = 1;
    float volume = 1;
    engine::AudioClip* audioClip = nullptr;
};

// Has a random volume and pitch each time.
class AudioRangedVolumePitchDefinition : public AAudioDefinition {
public:
    static void Describe(engine::Description<AudioRangedVolumePitchDefinition>& d);
    engine::AudioClip* AudioClip() const override { return audioClip; }
    float Volume() const override;
    float Pitch() const override;

    float pitchMin = 0.3f, pitchMax = 2.5f;
    float volumeMin = 0.5f, volumeMax = 1;
    engine::AudioClip* audioClip = nullptr;
};

// The type of all references to sounds in data. It chooses one of its sounds.
class AAudioProvider : public engine::Asset {
public:
    static void Describe(engine::Description<AAudioProvider>& d) { d.Base<Asset>(); }
    virtual int Count() const { return 0; }
    // For callers that need a certain sound.
    virtual const AAudioDefinition* GetAudioClip(int) const { return nullptr; }
    virtual const AAudioDefinition* GetAudioClip() const { return nullptr; }  // for all other callers
};

// Chooses a random sound, but never the same one twice in a row if there are several.
class RandomizedAudioProvider : public AAudioProvider {
public:
    static void Describe(engine::Description<RandomizedAudioProvider>& d);
    int Count() const override { return static_cast<int>(audioClips.size()); }
    const AAudioDefinition* GetAudioClip(int index) const override;
    const AAudioDefinition* GetAudioClip() const override;

private:
    std::vector<const AAudioDefinition*> audioClips;
    mutable const AAudioDefinition* lastPlayed = nullptr;
};

}
