/*
 * Plays sounds by mixing their tracks into SDL's audio stream. `Play` adds a track, `Update`
 * starts it and later removes it, and `Mix` runs on the audio thread in between, resampling and
 * adding up what has begun. Both threads share the tracks, so code outside the callback holds the
 * device's lock while it uses them. A `Sound` is just an id that is looked up for each call.
 * Without a device, `Update` moves the positions itself, so sounds still end.
 */
#include "engine/audio/sounds.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/log.h"
#include "engine/world.h"

namespace quintara::engine {

struct Sounds::Track {
    bool IsPlaying() const { return !isStopping && !isOver; }

    void Mix(std::span<float> stereo, bool isPaused) {
        // Volume changes are spread over 10 ms, because a jump would be heard as a click.
        constexpr float glide = 1 / (0.01f * rate);
        // Pausing and stopping both fade to silence. After that, a paused track keeps its
        // position, while a stopped one is over.
        const bool falls = isPaused || isStopping;
        const float wanted = falls ? 0 : volume;
        for (std::size_t i = 0; i < stereo.size() && !isOver; i += 2) {
            heardVolume += std::clamp(wanted - heardVolume, -glide, glide);
            if (falls && heardVolume == 0) {
                isOver = isStopping;
                return;
            }
            const auto at = static_cast<std::ptrdiff_t>(position);
            const auto t = static_cast<float>(position - static_cast<double>(at));
            // The curve needs one sample before the position and two after it: at 10.25, samples 9
            // to 12 with `t` = 0.25.
            const std::int16_t* const around = FourFrom(at - 1);
            const float left = Curve(around, t);
            stereo[i] += heardVolume * left;
            stereo[i + 1] += heardVolume * (channels == 1 ? left : Curve(around + 1, t));
            Advance(step);
        }
    }

    void Advance(double by) {
        const auto end = static_cast<double>(samples->Count());
        position += by;
        if (position < end) return;
        // A loop keeps what it overshot: with 1000 samples, 1000.5 continues at 0.5, so the rhythm
        // does not drift.
        position = loops ? std::fmod(position, end) : end;
        isOver = !loops;
    }

    // Interpolates between the second and the third of four samples with a cubic curve.
    float Curve(const std::int16_t* first, float t) const {
        // Neighbours are `channels` apart, because stereo is interleaved. The curve gives `b` at
        // `t` = 0 and `c` at `t` = 1, so successive pieces join without a jump.
        const float b = first[channels];
        if (t == 0) return b / 32768;
        const float a = first[0], c = first[2 * channels], d = first[3 * channels];
        return (b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)))) / 32768;
    }

    // The pointer is valid until the next call, which may move or replace `decoded`.
    const std::int16_t* FourFrom(std::ptrdiff_t first) {
        if (first < decodedFrom || first + 4 > decodedFrom + DecodedCount()) DecodeFrom(first);
        return decoded.data() + (first - decodedFrom) * channels;
    }

    // Decodes at least four samples. Beyond its ends, a looping sound is repeated and any other is silent.
    void DecodeFrom(std::ptrdiff_t first) {
        const auto count = static_cast<std::ptrdiff_t>(samples->Count());
        const bool isKnown = first >= decodedFrom && first < decodedFrom + DecodedCount();
        // Samples from `first` on are reused and earlier ones dropped, so the buffer does not grow
        // with the length of the sound. After a jump to a place outside it, everything goes.
        decoded.erase(decoded.begin(), isKnown ? decoded.begin() + (first - decodedFrom) * channels : decoded.end());
        decodedFrom = first;
        while (DecodedCount() < 4) {
            const std::ptrdiff_t next = first + DecodedCount();
            // `next` can be -1 at the start. In a loop of 1000 samples that becomes 999, and 1000
            // becomes 0, so the curve also runs smoothly across the seam.
            if (loops || (next >= 0 && next < count))
                samples->Decode(static_cast<std::size_t>((next + count) % count), decoded);
            else
                decoded.resize(decoded.size() + samples->channels);
        }
    }

    std::ptrdiff_t DecodedCount() const { return std::ssize(decoded) / channels; }

    int id;
    std::shared_ptr<const SoundSamples> samples;
    double step;  // source samples per output sample
    bool loops;
    float volume;
    float heardVolume = 0;
    double position = 0;  // in samples
    // Initialized from `samples`, so it has to be declared after it.
    std::ptrdiff_t channels = static_cast<std::ptrdiff_t>(samples->channels);
    std::vector<std::int16_t> decoded;
    std::ptrdiff_t decodedFrom = 0;  // index of the first sample in `decoded`
    bool hasBegun = false, isStopping = false, isOver = false;
};

// Keeps the audio thread from mixing.
class Sounds::Lock {
public:
    explicit Lock(const Sounds& sounds) : device(sounds.device) {
        // The device is 0 if none is open. Then no callback runs and there is nothing to lock out.
        if (device) SDL_LockAudioDevice(device);
    }
    ~Lock() {
        if (device) SDL_UnlockAudioDevice(device);
    }
    Lock(const Lock&) = delete;
    Lock& operator=(const Lock&) = delete;

private:
    unsigned device;
};

// Access to a playing sound while the audio thread is locked out. False if the sound has ended.
class Sounds::Playing : Lock {
public:
    // The base class is constructed first, so the search already runs under the lock, which then
    // protects `track` as long as this object lives.
    explicit Playing(int id, Sounds& sounds = The<Sounds>()) : Lock(sounds), track(sounds.Find(id)) {}
    explicit operator bool() const { return track != nullptr; }
    Track* operator->() const { return track; }

private:
    Track* track;
};

Sounds::Sounds() = default;

Sounds::~Sounds() {
    if (!device) return;
    // Closing the device ends the callbacks before the tracks are destroyed.
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Sounds::OpenDevice() {
    // A device is looked for once, even if that fails. Without a window the search is not marked
    // as done, so a later `Update` can still make it.
    if (hasLookedForDevice || !SDL_WasInit(SDL_INIT_VIDEO)) return;
    hasLookedForDevice = true;
    SDL_AudioSpec wanted{};
    wanted.freq = rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.userdata = this;
    wanted.callback = [](void* sounds, Uint8* stream, int size) {
        static_cast<Sounds*>(sounds)->Mix({reinterpret_cast<float*>(stream), size / sizeof(float)});
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        // SDL opens devices paused.
        if (device) return SDL_PauseAudioDevice(device, 0);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    Log::Warning("There is nothing to hear: {0}", SDL_GetError());
}

Sound Sounds::Play(AudioClip& clip, const SoundOptions& options) {
    Sound sound;
    // Loaded before locking, because the audio thread would have to wait for the file.
    auto samples = clip.Load();
    if (samples->Count() == 0) return sound;
    sound.id = ++lastId;
    // At pitch 1, a file with half the output rate advances by 0.5 samples per output sample. A
    // negative pitch counts as 0.
    const double step = std::max(options.pitch, 0.0f) * static_cast<double>(samples->rate) / rate;
    const Lock lock(*this);
    // The track stays silent until the next `Update` marks it as begun, so its volume or time can
    // be set before it is heard.
    tracks.push_back({sound.id, std::move(samples), step, options.loops, options.volume});
    return sound;
}

int Sounds::PlayingCount() const {
    const Lock lock(*this);
    return static_cast<int>(std::ranges::count_if(tracks, &Track::IsPlaying));
}

void Sounds::SetPaused(bool value) {
    const Lock lock(*this);
    isPaused = value;
}

void Sounds::Update(float seconds) {
    OpenDevice();
    const Lock lock(*this);
    for (Track& track : tracks) {
        // A loop fades in, because it begins in the middle of a wave.
        if (!std::exchange(track.hasBegun, true)) track.heardVolume = isPaused || track.loops ? 0 : track.volume;
        // With a device, `Mix` advances the tracks, and doing it here too would play them at
        // double speed.
        if (device) continue;
        if (track.isStopping)
            track.isOver = true;
        else if (!isPaused)
            track.Advance(seconds * track.step * rate);
    }
    // Tracks are removed here and not in `Mix`, which keeps the freeing of samples off the audio
    // thread.
    std::erase_if(tracks, [](const Track& track) { return track.isOver; });
}

void Sounds::Mix(std::span<float> stereo) {
    // Tracks add to the buffer, so it has to start out silent.
    std::ranges::fill(stereo, 0.0f);
    for (Track& track : tracks) {
        if (track.hasBegun) track.Mix(stereo, isPaused);
    }
    // Sums above `straight` are compressed smoothly, because clipping them would be more audible.
    constexpr float straight = 0.7f, rest = 0.98f - straight;
    for (float& value : stereo) {
        const float size = std::abs(value);
        // The curve leaves the straight part with the same slope and stays within 0.98: a sum of
        // 1.0 becomes about 0.92.
        if (size > straight) value = std::copysign(straight + rest * std::tanh((size - straight) / rest), value);
    }
}

Sounds::Track* Sounds::Find(int id) {
    // A sound that is fading out after `Stop` is no longer found, so its handle cannot change it
    // any more.
    const auto found = std::ranges::find_if(tracks, [&](const Track& t) { return t.id == id && t.IsPlaying(); });
    return found == tracks.end() ? nullptr : &*found;
}

bool Sound::IsPlaying() const { return static_cast<bool>(Sounds::Playing(id)); }

void Sound::Stop() const {
    const Sounds::Playing track(id);
    if (!track) return;
    track->isStopping = true;
    // A sound that has not begun has no wave to fade out, so it ends at once.
    track->isOver = !track->hasBegun;
}

void Sound::SetVolume(float volume) const {
    if (const Sounds::Playing track(id); track) track->volume = volume;
}

float Sound::Time() const {
    const Sounds::Playing track(id);
    // The position counts samples of the source, so it is divided by the file's rate and not by
    // that of the output.
    return track ? static_cast<float>(track->position / track->samples->rate) : 0;
}

void Sound::SetTime(float seconds) const {
    const Sounds::Playing track(id);
    if (!track) return;
    const auto end = static_cast<double>(track->samples->Count());
    // Times outside the sound go to its nearest end. The decoded samples need no reset, because
    // `FourFrom` notices when they do not cover the new position.
    track->position = std::clamp(static_cast<double>(seconds) * track->samples->rate, 0.0, end);
}

}
