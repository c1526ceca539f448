#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/audio/audio_clip.h"

namespace quintara::engine {

struct SoundOptions {
    float volume = 1;
    float pitch = 1;  // 2 is an octave higher, and twice as fast
    bool loops = false;
};

// A sound that was started. It may have ended, and then nothing here does anything.
class Sound {
public:
    bool IsPlaying() const;
    void Stop() const;
    void SetVolume(float volume) const;
    float Time() const;  // in seconds from the beginning of the clip
    void SetTime(float seconds) const;

private:
    friend class Sounds;
    int id = 0;
};

// All that is to be heard of a world. Where there is no window nobody listens; then sounds only take their time.
//
// A sound begins at the end of the frame that started it, so that its time and volume can be set before.
class Sounds {
public:
    Sounds();
    ~Sounds();
    Sounds(const Sounds&) = delete;
    Sounds& operator=(const Sounds&) = delete;

    Sound Play(AudioClip& clip, const SoundOptions& options = {});

    bool IsPaused() const { return isPaused; }  // all of them
    void SetPaused(bool value);
    int PlayingCount() const;

    void Update(float seconds);  // once per frame

    // Adds up the next samples, left and right in turn. The device calls it, on a thread of its own.
    static constexpr int rate = 44100;
    void Mix(std::span<float> stereo);

private:
    friend class Sound;
    struct Track;
    class Lock;
    class Playing;

    void OpenDevice();
    Track* Find(int id);

    std::vector<Track> tracks;
    int lastId = 0;
    bool isPaused = false;
    unsigned device = 0;  // 0: none
    bool hasLookedForDevice = false;
};

}
