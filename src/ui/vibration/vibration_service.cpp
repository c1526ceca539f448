/*
 * Schedules vibrations and plays at most one of them at a time on the device. Registered
 * vibrations wait in `schedule`, Update counts their times down, and `active` names the one that
 * was last started and has not ended. Vibrations that are not playing stay scheduled and can get
 * their turn when the active one ends. Finish callbacks may register or stop vibrations, so the
 * schedule is brought up to date before they run.
 */
#include "ui/vibration/vibration_service.h"

#include <algorithm>
#include <exception>
#include <utility>

#include "app/context/application_signals.h"
#include "app/services/game_options_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "ui/vibration/vibrator.h"

namespace quintara::ui {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

VibrationPreset VibrationPreset::GetFallback(float targetIntensity) const {
    // Avoids a division by zero.
    const float target = targetIntensity > 0 ? targetIntensity : 0.01f;
    // Keeps the product of duration and intensity: 0.2 s at 0.5 becomes 0.1 s at a target of 1. A
    // duration of 0 stays 0, and thus endless.
    return {duration / (target / intensity), target, delay};
}

VibrationService::VibrationService(std::unique_ptr<engine::Haptics> haptics)
    : vibrator(std::make_unique<Vibrator>(std::move(haptics))),
      isAllowed(GetService<app::GameOptionsService>()->GetOption("vibration", true)) {
    GetSignal<app::UnityUpdateSignal>().AddListener(engine::Bind<&VibrationService::Update>(this));
    GetSignal<ChangeVibrationSignal>().AddListener(engine::Bind<&VibrationService::OnVibrationAllowedChanged>(this));
}

// Defined where Vibrator is a complete type, which std::unique_ptr needs to delete it.
VibrationService::~VibrationService() = default;

bool VibrationService::CanVibrate() const { return isAllowed && vibrator->HasVibrator(); }
bool VibrationService::HasIntensityControl() const { return vibrator->HasIntensityControl(); }

// A duration of 0 or less means endless: it lasts until it is stopped. Without a delay it starts
// at once and takes over from the active vibration, which stays in the schedule. The entry is kept
// even if the device or the setting prevents the start, so its callback still comes.
VibrationHandle VibrationService::RegisterVibration(float duration, float delay, float intensity,
                                                    engine::Callback<> finishCallback) {
    const VibrationHandle handle{++lastHandleId};
    schedule.push_back({handle, duration, delay, intensity, std::move(finishCallback), duration <= 0});
    if (delay <= 0) Start(schedule.back());
    return handle;
}

VibrationHandle VibrationService::RegisterVibration(const VibrationPreset& preset, engine::Callback<> finishCallback) {
    const VibrationPreset played = vibrator->UseFallback() ? preset.GetFallback() : preset;
    return RegisterVibration(played.duration, played.delay, played.intensity, std::move(finishCallback));
}

// Leaves `active` unchanged if the vibration can't be played. A vibration that gets its turn late
// plays only its remaining duration, as Update has already reduced it.
void VibrationService::Start(const Vibration& vibration) {
    const int id = vibration.handle.id;
    if (!vibrator->HasVibrator()) {
        core::Logger<VibrationService>().LogDebug(
            "[FAIL] Could not activate vibration #{0}, as device reports it has no vibrator!", id);
        return;
    }
    if (!isAllowed) {
        core::Logger<VibrationService>().LogDebug(
            "[FAIL] Could not activate vibration #{0}, as vibrations are not allowed.", id);
        return;
    }
    const int level = Vibrator::GetIntensity(vibration.intensity);
    if (vibration.isEndless) {
        core::Logger<VibrationService>().LogDebug("[OK] Activating vibration #{0} (constant) with intensity {1}.", id,
                                                  level);
        vibrator->Start(level);
    } else {
        const auto millis = Vibrator::GetMillis(vibration.duration);
        core::Logger<VibrationService>().LogDebug("[OK] Activating vibration #{0} for {1}ms with intensity {2}.", id,
                                                  millis, level);
        vibrator->Vibrate(millis, level);
    }
    active = vibration.handle;
}

// Starts the weakest of the vibrations that are due.
void VibrationService::StartNext() {
    const Vibration* next = nullptr;
    for (const Vibration& each : schedule) {
        // The strict comparison prefers the earlier one of equals: of 0.8, 0.3 and 0.3, the second
        // is started.
        if (each.delay <= 0 && (!next || each.intensity < next->intensity)) next = &each;
    }
    if (next) Start(*next);
}

void VibrationService::Update(float seconds) {
    // Collected first, because the callbacks run by Expire can change the schedule and would
    // invalidate the loop above.
    std::vector<VibrationHandle> expired;
    for (Vibration& each : schedule) {
        if (each.delay > 0) each.delay -= seconds;
        if (each.isEndless) continue;
        each.duration -= seconds;
        if (each.duration <= 0) expired.push_back(each.handle);
    }
    for (const VibrationHandle handle : expired) Expire(handle);
    // Waits until all expired entries are gone, so none of them is started again. A callback may
    // already have started a new vibration, which then keeps playing.
    if (!active && CanVibrate()) StartNext();
}

// Logs a standard exception instead of passing it on, so that one failing callback doesn't keep
// the others from being called.
static void Tell(const engine::Callback<>& callback) {
    try {
        callback();
    } catch (const std::exception& exception) {
        core::Logger<VibrationService>().LogException("VibrationCallback", exception);
    }
}

void VibrationService::Expire(VibrationHandle handle) {
    const auto expired = Find(handle);
    if (expired == schedule.end()) return;  // it was already stopped by another callback
    core::Logger<VibrationService>().LogDebug("Vibration #{0} expired.", handle.id);
    // Moved out before the entry is erased, and called last, when the schedule and `active` are
    // consistent again.
    const auto callback = std::move(expired->finishCallback);
    schedule.erase(expired);
    if (active == handle) {
        active = {};
        vibrator->Stop();
    }
    Tell(callback);
}

// An unknown or already finished handle is ignored, and no callback is invoked for it.
void VibrationService::StopVibration(VibrationHandle handle, bool invokeCallback) {
    const auto stopped = Find(handle);
    if (stopped == schedule.end()) return;
    core::Logger<VibrationService>().LogDebug("Stopped vibration #{0}.", handle.id);
    const auto callback = std::move(stopped->finishCallback);
    schedule.erase(stopped);
    if (active == handle) {
        active = {};
        vibrator->Stop();
        // Unlike Expire, which leaves this to Update, the next due vibration starts right away.
        StartNext();
    }
    if (invokeCallback) Tell(callback);
}

void VibrationService::StopAllVibrations() {
    core::Logger<VibrationService>().LogDebug("Stopping all vibrations and invoking callbacks.");
    vibrator->Stop();
    active = {};
    // The schedule is emptied before the first callback, so vibrations registered by callbacks go
    // into the new schedule and are not stopped here.
    for (const Vibration& stopped : std::exchange(schedule, {})) Tell(stopped.finishCallback);
}

VibrationService::Schedule::iterator VibrationService::Find(VibrationHandle handle) {
    return std::ranges::find(schedule, handle, &Vibration::handle);
}

void VibrationService::OnVibrationAllowedChanged(bool newAllowed) {
    // The new value is stored before the callbacks run, so a vibration they register while it is
    // forbidden doesn't start. After permission returns, the next Update can start one that is
    // due.
    if (std::exchange(isAllowed, newAllowed) && !newAllowed) StopAllVibrations();
    core::Logger<VibrationService>().LogDebug("Vibrations are now {0}", newAllowed ? "ALLOWED" : "FORBIDDEN");
}

}
