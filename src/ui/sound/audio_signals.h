#pragma once

#include <array>

#include "engine/signal.h"

namespace quintara::ui {

enum class EAudioCategory {
    All,         // the master volume
    Background,  // music and ambience
    Effect,
};

// The volumes that the player has set, from 0 to 1.
class AudioPlayerOptions {
public:
    float GetVolume(EAudioCategory category) const { return volumes[static_cast<std::size_t>(category)]; }
    void SetVolume(EAudioCategory category, float volume) { volumes[static_cast<std::size_t>(category)] = volume; }

private:
    std::array<float, 3> volumes{1, 1, 1};
};

class SetAudioVolumeSignal : public engine::Signal<EAudioCategory, float> {};
class SaveAudioConfigSignal : public engine::Signal<AudioPlayerOptions> {};
class StopAllSoundSignal : public engine::Signal<> {};

}
