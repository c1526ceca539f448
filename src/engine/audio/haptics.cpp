/*
 * Drives the first haptic device through SDL's simple rumble effect. `OpenHaptics` returns the
 * silent base class if there is no window or a step of the setup fails, so callers need no null
 * check.
 */
#include "engine/audio/haptics.h"

#include <SDL2/SDL.h>

#include <algorithm>

namespace quintara::engine {

namespace {

class SdlHaptics : public Haptics {
public:
    explicit SdlHaptics(SDL_Haptic* device) : device(device) {}
    ~SdlHaptics() override {
        SDL_HapticClose(device);
        // Balances the successful `SDL_InitSubSystem` in `OpenHaptics`, and comes after the device
        // is closed.
        SDL_QuitSubSystem(SDL_INIT_HAPTIC);
    }

    bool HasVibrator() const override { return true; }
    bool HasAmplitudeControl() const override { return true; }
    void Start(int level) override { Rumble(SDL_HAPTIC_INFINITY, level); }
    void Vibrate(std::int64_t milliseconds, int level) override {
        // The largest value means "until stopped" to SDL, so a long but finite time has to stay
        // below it.
        Rumble(static_cast<Uint32>(std::clamp<std::int64_t>(milliseconds, 0, SDL_HAPTIC_INFINITY - 1)), level);
    }
    void Stop() override { SDL_HapticRumbleStop(device); }

private:
    // SDL takes a strength from 0 to 1: level 51 becomes 0.2.
    void Rumble(Uint32 length, int level) { SDL_HapticRumblePlay(device, static_cast<float>(level) / 255, length); }

    SDL_Haptic* device;
};

}

std::unique_ptr<Haptics> OpenHaptics() {
    // The device only has to vibrate if there is a window.
    if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_InitSubSystem(SDL_INIT_HAPTIC) == 0) {
        SDL_Haptic* const device = SDL_NumHaptics() > 0 ? SDL_HapticOpen(0) : nullptr;
        // From here on, the returned object closes the device and the subsystem.
        if (device && SDL_HapticRumbleInit(device) == 0) return std::make_unique<SdlHaptics>(device);
        if (device) SDL_HapticClose(device);
        SDL_QuitSubSystem(SDL_INIT_HAPTIC);
    }
    return std::make_unique<Haptics>();
}

}
