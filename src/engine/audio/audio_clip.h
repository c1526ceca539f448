#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/codec.h"

namespace quintara::engine {

// A sound as its file holds it, in blocks. It is decoded while it plays, so that music begins without a delay.
struct SoundSamples {
    std::size_t Count() const { return count; }  // per channel
    double Seconds() const { return static_cast<double>(count) / rate; }

    // Appends the samples from there to the end of their block. Those of two channels alternate.
    void Decode(std::size_t from, std::vector<std::int16_t>& to) const;

    std::string bytes;
    std::size_t blockBytes = 0, blockSamples = 1;
    bool isCompressed = false;
    std::size_t channels = 1, count = 0;
    int rate = 44100;  // per second
};

// Reads a WAV file below the assets, or throws a DataError. It has one or two channels, of 16 bits or in IMA ADPCM,
// which takes a quarter of the space.
SoundSamples ReadSound(const std::string& path);

// Such a file as it is played.
class AudioClip {
public:
    explicit AudioClip(std::string path) : path(std::move(path)) {}
    AudioClip(const AudioClip&) = delete;
    AudioClip& operator=(const AudioClip&) = delete;

    const std::string& Path() const { return path; }
    float Length();  // in seconds

    // The samples of a long clip, as music, are in memory only while somebody holds them. A file that cannot be read is
    // logged, and silent.
    std::shared_ptr<const SoundSamples> Load();
    bool IsLoaded() const { return !samples.expired(); }

private:
    std::string path;
    std::optional<float> length;
    std::weak_ptr<const SoundSamples> samples;
    std::shared_ptr<const SoundSamples> kept;  // of a short one
};

// The clips of a world: one per file, for as long as the world lasts.
class AudioClips {
public:
    AudioClip& Get(const std::string& path) { return clips.try_emplace(path, path).first->second; }

private:
    std::map<std::string, AudioClip> clips;
};

// In data the path: "sounds/button_click.wav".
template<> struct Codec<AudioClip*> : detail::PlainCodec<AudioClip*> {
    static void Read(AudioClip*& to, const JsonValue& json);
    static void Write(const AudioClip* value, JsonWriter& json);
};

}
