/*
 * Builds sound files for tests and measures what is heard of them. WriteLevelWav and HeardVolume
 * belong together: the one writes samples at half of the full level, the other doubles what the
 * mixer returns.
 */
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/audio/sounds.h"
#include "engine/test_assets.h"

namespace quintara {

// Writes a WAV file of 16 bits and one channel.
inline void WriteWav(TestAssets& files, const std::string& path, const std::vector<std::int16_t>& samples,
                     int rate = 44100) {
    std::string file;
    const auto write = [&](std::size_t value, int bytes) {
        // The lowest byte comes first, so 44100 in 4 bytes becomes 44 AC 00 00.
        for (int i = 0; i < bytes; ++i) file += static_cast<char>(value >> 8 * i);
    };
    const std::size_t size = samples.size() * 2;
    file += "RIFF";
    // The size leaves out the first 8 of the 44 bytes before the samples.
    write(size + 36, 4);
    file += "WAVEfmt ";
    for (const auto& [value, bytes] : {std::pair<std::size_t, int>{16, 4}, {1, 2}, {1, 2}, {rate, 4}, {rate * 2, 4}}) {
        write(value, bytes);
    }
    write(2, 2);
    write(16, 2);
    file += "data";
    write(size, 4);
    file.append(reinterpret_cast<const char*>(samples.data()), size);
    files.Write(path, file);
}

// Writes a sound with a constant level, so that `HeardVolume` returns its volume.
inline void WriteLevelWav(TestAssets& files, const std::string& path, float seconds) {
    constexpr int rate = 1000;
    WriteWav(files, path, std::vector<std::int16_t>(static_cast<std::size_t>(seconds * rate), 16384), rate);
}

inline float HeardVolume() {
    // These are 1000 samples for each of two channels, long enough for a glide to a new volume to
    // end before the last one.
    std::array<float, 2000> stereo;
    engine::The<engine::Sounds>().Mix(stereo);
    return stereo.back() * 2;
}

}
