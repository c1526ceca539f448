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

// The encoded samples of a sound file. They are decoded block by block during playback, so that music starts without a
// delay.
struct SoundSamples {
    std::size_t Count() const { return count; }  // per channel
    double Seconds() const { return static_cast<double>(count) / rate; }

    // Appends the samples from `from` to the end of its block. Stereo samples are interleaved.
    void Decode(std::size_t from, std::vector<std::int16_t>& to) const;

    std::string bytes;
    std::size_t blockBytes = 0, blockSamples = 1;
    bool isCompressed = false;
    std::size_t channels = 1, count = 0;
    int rate = 44100;  // samples per second
};

// Reads a WAV file below the assets, with one or two channels of 16-bit PCM or IMA ADPCM (a quarter of the size).
// Throws a DataError.
SoundSamples ReadSound(const std::string& path);

// A sound file that can be played.
class AudioClip {
public:
    explicit AudioClip(std::string path) : path(std::move(path)) {}
    AudioClip(const AudioClip&) = delete;
    AudioClip& operator=(const AudioClip&) = delete;

    const std::string& Path() const { return path; }
    float Length();  // in seconds

    // Returns the samples. Those of a long clip, such as music, are freed when the last caller releases them. If the
    // file cannot be read, that is logged and the clip is silent.
    std::shared_ptr<const SoundSamples> Load();
    bool IsLoaded() const { return !samples.expired(); }

private:
    std::string path;
    std::optional<float> length;
    std::weak_ptr<const SoundSamples> samples;
    std::shared_ptr<const SoundSamples> kept;  // only for short clips, which stay in memory
};

// All clips of a world, one per file.
class AudioClips {
public:
    AudioClip& Get(const std::string& path) { return clips.try_emplace(path, path).first->second; }

private:
    std::map<std::string, AudioClip> clips;
};

// In data, a clip is its path: "sounds/button_click.wav".
template<> struct Codec<AudioClip*> : detail::PlainCodec<AudioClip*> {
    static void Read(AudioClip*& to, const JsonValue& json);
    static void Write(const AudioClip* value, JsonWriter& json);
};

}
