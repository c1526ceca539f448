/*
 * Reads WAV files into encoded blocks and decodes them on demand. `ReadSound` finds the format and
 * the data, then computes a block layout that `SoundSamples::Decode` uses alike for PCM and ADPCM.
 * `AudioClip` shares the result among its users through a weak pointer and holds short clips
 * itself. The codec connects paths in data with the clips of the world.
 */
#include "engine/audio/audio_clip.h"

#include <algorithm>
#include <cstring>

#include "engine/assets.h"
#include "engine/audio/adpcm.h"
#include "engine/log.h"

namespace quintara::engine {

// `from` must be below `count`. With blocks of 1024, 2500 lies in block 2 at offset 452, so a full
// block appends 572 samples per channel.
void SoundSamples::Decode(std::size_t from, std::vector<std::int16_t>& to) const {
    const std::size_t block = from / blockSamples, first = from % blockSamples, end = to.size();
    const std::size_t length = std::min(blockSamples, count - block * blockSamples);
    const auto* const source = reinterpret_cast<const std::uint8_t*>(bytes.data()) + block * blockBytes;
    to.resize(end + (length - first) * channels);
    std::int16_t* const target = to.data() + end;
    if (!isCompressed) {
        std::memcpy(target, source + first * channels * 2, (length - first) * channels * 2);
        return;
    }
    for (std::size_t channel = 0; channel < channels; ++channel) {
        // A block starts with a header per channel: its first sample and unit. Then the channels alternate, eight
        // samples at a time.
        const std::uint8_t* const head = source + channel * 4;
        // The unit index comes from the file and is limited, because it selects an entry of the
        // table.
        AdpcmState state{static_cast<std::int16_t>(head[0] | head[1] << 8),
                         std::min<int>(head[2], AdpcmState::lastUnit)};
        // Decoding starts at the block's beginning even if `first` is later, because each sample
        // builds on the one before it. The header already holds sample 0, so the loop ends before
        // a further step.
        for (std::size_t i = 0;; ++i) {
            if (i >= first) target[(i - first) * channels + channel] = static_cast<std::int16_t>(state.sample);
            if (i + 1 == length) break;
            // Each byte holds two codes, the lower half first. In stereo, a group takes 8 bytes,
            // so samples 8 and 9 share the byte at 16 from the channel's header.
            const std::uint8_t pair = head[(1 + i / 8) * channels * 4 + i % 8 / 2];
            state.Step(i % 2 ? pair >> 4 : pair & 15);
        }
    }
}

SoundSamples ReadSound(const std::string& path) {
    const std::string file = The<Assets>().ReadFile(path);
    // Gives 0 for a number beyond the end of the file, so a truncated format chunk fails the
    // checks below.
    const auto number = [&](std::size_t at, std::size_t size) {
        std::uint32_t value = 0;
        if (at + size <= file.size()) std::memcpy(&value, file.data() + at, size);
        return value;
    };
    SoundSamples sound;
    std::uint32_t format = 0, bits = 0;
    // The chunks follow the 12 bytes of the RIFF header.
    for (std::size_t at = 12; at + 8 <= file.size();) {
        const std::string_view chunk = std::string_view(file).substr(at, 4);
        const std::size_t size = number(at + 4, 4);
        at += 8;
        if (chunk == "fmt ") {
            format = number(at, 2);
            sound.channels = number(at + 2, 2);
            sound.rate = static_cast<int>(number(at + 4, 4));
            sound.blockBytes = number(at + 12, 2);
            bits = number(at + 14, 2);
        }
        if (chunk == "data") sound.bytes = file.substr(at, size);
        // Chunks of odd size are followed by a padding byte.
        at += size + size % 2;
    }
    const std::size_t frame = sound.channels * sizeof(std::int16_t), head = sound.channels * 4;
    sound.isCompressed = format == 0x11 && bits == 4;
    const bool isPlain = format == 1 && bits == 16;
    const bool hasBlocks = isPlain || (sound.blockBytes > head && sound.blockBytes % head == 0);
    if (!(isPlain || sound.isCompressed) || !hasBlocks || sound.channels < 1 || sound.channels > 2 || sound.rate < 1) {
        throw DataError(path + ": needs to be a WAV file of 16 bits or in IMA ADPCM, with one or two channels");
    }
    // The header adds one sample to those in the codes: a mono block of 256 bytes has 252 * 2 + 1
    // = 505.
    sound.blockSamples = isPlain ? 1024 : (sound.blockBytes - head) / sound.channels * 2 + 1;
    if (isPlain) sound.blockBytes = sound.blockSamples * frame;
    // An incomplete compressed block at the end is not counted.
    sound.count = isPlain ? sound.bytes.size() / frame : sound.bytes.size() / sound.blockBytes * sound.blockSamples;
    return sound;
}

float AudioClip::Length() {
    // The length outlives the samples, so a long clip is not read again just to ask for it.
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
        // An unreadable file becomes a clip of length 0. That is short enough to be kept, so the
        // error is not logged at every call.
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
    // Only the file's existence is checked here; its samples are read at the first `Load` or
    // `Length`.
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
