#pragma once

#include <span>
#include <vector>

#include "engine/audio/audio_clip.h"

namespace quintara::engine {

struct SoundOptions {
    float volume = 1;
    float pitch = 1;  // 2 is an octave higher and plays twice as fast
    bool loops = false;
};

// A handle of a started sound. After the sound has ended, its functions do nothing.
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

// Plays and mixes the sounds of a world. Without a window there is no output, but each sound still takes its time.
//
// A sound starts at the end of the frame that called `Play`, so its time and volume can still be set before.
class Sounds {
public:
    Sounds();
    ~Sounds();
    Sounds(const Sounds&) = delete;
    Sounds& operator=(const Sounds&) = delete;

    Sound Play(AudioClip& clip, const SoundOptions& options = {});

    bool IsPaused() const { return isPaused; }  // whether all sounds are paused
    void SetPaused(bool value);
    int PlayingCount() const;

    void Update(float seconds);  // once per frame

    // Mixes the next samples, left and right interleaved. The audio device calls it on its own thread.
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
