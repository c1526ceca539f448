#pragma once

#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/audio/haptics.h"
#include "engine/callback.h"
#include "engine/signal.h"

namespace quintara::ui {

class Vibrator;

class ChangeVibrationSignal : public engine::Signal<bool> {};  // true: the player wants vibrations

struct VibrationHandle {
    int id = 0;  // 0: no vibration

    explicit operator bool() const { return id != 0; }
    friend bool operator==(VibrationHandle, VibrationHandle) = default;
};

struct VibrationPreset {
    // Returns a vibration with another intensity, and a duration that makes up for the difference.
    VibrationPreset GetFallback(float targetIntensity = 1) const;

    float duration;  // in seconds
    float intensity;
    float delay = 0;
};

namespace VibrationPresets {

constexpr VibrationPreset AndroidButtonPress{0.05f, 0.25f};
constexpr VibrationPreset ChallengePopup{0.3f, 0.3f};
constexpr VibrationPreset MatchStart{1, 0.3f};

}

// Controls the device's vibration. If several vibrations are due at once, only one is felt. The others wait, but their
// time runs on.
class VibrationService : public core::IService {
public:
    explicit VibrationService(std::unique_ptr<engine::Haptics> haptics = engine::OpenHaptics());
    ~VibrationService() override;

    // The duration includes the delay. A negative duration lasts until the vibration is stopped. The intensity goes
    // from 0 to 1; very low values cannot be felt.
    VibrationHandle RegisterVibration(float duration = -1, float delay = 0, float intensity = 0.5f,
                                      engine::Callback<> finishCallback = nullptr);
    VibrationHandle RegisterVibration(const VibrationPreset& preset, engine::Callback<> finishCallback = nullptr);
    void StopVibration(VibrationHandle handle, bool invokeCallback = false);
    void StopAllVibrations();  // also calls their callbacks

    bool CanVibrate() const;  // whether the device supports it and the player wants it
    bool HasIntensityControl() const;

private:
    struct Vibration {
        VibrationHandle handle;
        float duration, delay;  // the remaining times
        float intensity;
        engine::Callback<> finishCallback;
        bool isEndless;
    };
    using Schedule = std::vector<Vibration>;

    void Update(float seconds);
    void Expire(VibrationHandle handle);
    void Start(const Vibration& vibration);
    void StartNext();
    Schedule::iterator Find(VibrationHandle handle);
    void OnVibrationAllowedChanged(bool isAllowed);

    std::unique_ptr<Vibrator> vibrator;
    bool isAllowed;
    Schedule schedule;
    VibrationHandle active;  // the one that is felt now
    int lastHandleId = 0;
};

}
