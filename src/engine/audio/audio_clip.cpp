#include "engine/audio/audio_clip.h"

#include <SDL2/SDL_audio.h>
#include <SDL2/SDL_error.h>

#include <cstring>

#include "engine/assets.h"
#include "engine/log.h"

namespace quintara::engine {

SoundSamples ReadSound(const std::string& path) {
    SDL_AudioSpec format;
    Uint8* bytes = nullptr;
    Uint32 size = 0;
    if (!SDL_LoadWAV(The<Assets>().FilePath(path).c_str(), &format, &bytes, &size)) {
        throw DataError(path + ": " + SDL_GetError());
    }
    const std::unique_ptr<Uint8, void (*)(Uint8*)> owned(bytes, SDL_FreeWAV);
    if (format.format != AUDIO_S16SYS || format.channels > 2) {
        throw DataError(path + ": needs 16 bits or IMA ADPCM, and one or two channels");
    }
    SoundSamples samples;
    samples.channels = format.channels;
    samples.rate = format.freq;
    samples.values.resize(size / (sizeof(std::int16_t) * format.channels) * format.channels);
    std::memcpy(samples.values.data(), bytes, samples.values.size() * sizeof(std::int16_t));
    return samples;
}

float AudioClip::Length() {
    if (!length) Load();
    return *length;
}

std::shared_ptr<const SoundSamples> AudioClip::Load() {
    constexpr float longestKept = 5;
    auto loaded = samples.lock();
    if (loaded) return loaded;
    try {
        loaded = std::make_shared<const SoundSamples>(ReadSound(path));
    } catch (const DataError& error) {
        Log::Exception(error, "AudioClip");
        loaded = std::make_shared<const SoundSamples>();
    }
    samples = loaded;
    length = static_cast<float>(loaded->Seconds());
    if (*length <= longestKept) kept = loaded;
    return loaded;
}

void Codec<AudioClip*>::Read(AudioClip*& to, const JsonValue& json) {
    to = nullptr;
    if (json.IsNull()) return;
    const std::string path(json.Text());
    if (!The<Assets>().HasFile(path)) json.Fail("there is no sound '" + path + "'");
    to = &The<AudioClips>().Get(path);
}

void Codec<AudioClip*>::Write(const AudioClip* value, JsonWriter& json) {
    if (value)
        json.Text(value->Path());
    else
        json.Null();
}

}
