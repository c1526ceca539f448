/*
 * Supplies sounds with their settings, either fixed or drawn at random. A provider picks a
 * definition, and the player then reads clip, volume and pitch from it. The random provider
 * remembers its last choice in the asset itself, so all users of that asset share it.
 */
#include "ui/sound/audio_definitions.h"

#include "core/collections/list_tools.h"
#include "core/logging/log_manager.h"
#include "engine/random.h"

namespace quintara::ui {

using engine::The;

void AudioDefinition::Describe(engine::Description<AudioDefinition>& d) {
    using D = AudioDefinition;
    d.Base<AAudioDefinition>().Fields<&D::pitch, &D::volume, &D::audioClip>();
}

void AudioRangedVolumePitchDefinition::Describe(engine::Description<AudioRangedVolumePitchDefinition>& d) {
    using D = AudioRangedVolumePitchDefinition;
    d.Base<AAudioDefinition>().Fields<&D::pitchMin, &D::pitchMax, &D::volumeMin, &D::volumeMax, &D::audioClip>();
}

// Draws a new number on each call, so two calls for one playback may differ.
float AudioRangedVolumePitchDefinition::Volume() const { return The<engine::Random>().Float(volumeMin, volumeMax); }
float AudioRangedVolumePitchDefinition::Pitch() const { return The<engine::Random>().Float(pitchMin, pitchMax); }

void RandomizedAudioProvider::Describe(engine::Description<RandomizedAudioProvider>& d) {
    d.Base<AAudioProvider>().Field<&RandomizedAudioProvider::audioClips>("AudioClips");
}

const AAudioDefinition* RandomizedAudioProvider::GetAudioClip(int index) const {
    if (index >= 0 && index < Count()) return audioClips[static_cast<std::size_t>(index)];
    core::LogManager::GetLogger<RandomizedAudioProvider>().LogError(
        "Index out of boungs, index: {0}, AudioProvider: {1}!", index, Path());
    return nullptr;
}

const AAudioDefinition* RandomizedAudioProvider::GetAudioClip() const {
    // With a single sound there is nothing to choose, and `lastPlayed` stays untouched.
    if (audioClips.size() < 2) return audioClips.empty() ? nullptr : audioClips.front();
    auto others = audioClips;
    // Removes every copy of the last sound: after B, the list {A, B, C} leaves A and C. If all
    // entries are the same sound, nothing is left and it is repeated. On the first call
    // `lastPlayed` is null, so each sound can be chosen.
    std::erase(others, lastPlayed);
    if (others.empty()) return lastPlayed;
    lastPlayed = core::SelectRandomEntry(others);
    return lastPlayed;
}

}
