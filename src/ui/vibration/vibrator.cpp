/*
 * Turns requests for vibration into calls to the haptics object that the vibrator owns. With
 * intensity control, `Start` and `Vibrate` pass the level on. Without it, both go through
 * `StartPulses`, which ignores the level and has a timer call `OnPulse`. The series ends when
 * `pulsesLeft` is used up or when `Stop` discards `pulsing`.
 */
#include "ui/vibration/vibrator.h"

#include <algorithm>
#include <limits>

#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"

namespace quintara::ui {

constexpr int minIntensity = 32;
constexpr std::int64_t pulseMillis = 200, longestPulsesMillis = 2000;

Vibrator::Vibrator(std::unique_ptr<engine::Haptics> haptics) : haptics(std::move(haptics)) {
    core::Logger<"Vibration">().LogInfo(
        "Initialized with following settings:\nVibrator: {0}\nIntensity Control: {1}\nMin Intensity: {2}",
        HasVibrator(), HasIntensityControl(), minIntensity);
}

int Vibrator::GetIntensity(float intensity) {
    // Truncates, so 0.5 gives 127. Zero becomes 1, which `Vibrate` still refuses.
    return std::max(1, static_cast<int>(std::clamp(intensity, 0.0f, 1.0f) * 255));
}

std::int64_t Vibrator::GetMillis(float seconds) {
    return seconds < 0 ? std::numeric_limits<std::int64_t>::max() : static_cast<std::int64_t>(seconds * 1000);
}

void Vibrator::Start(int level) {
    core::Logger<"Vibration">().LogDebug("Preparing constant vibration with intensity {0}.", level);
    if (UseFallback())
        StartPulses(longestPulsesMillis);
    else
        haptics->Start(level);
}

void Vibrator::Vibrate(std::int64_t millis, int level) {
    // Checked before the fallback is chosen, so a weak vibration is dropped there too, although
    // pulses have no level. An intensity of 0.125 gives 31 and is refused.
    if (level < minIntensity) return core::Logger<"Vibration">().LogWarning("Vibration intensity too low!");
    core::Logger<"Vibration">().LogDebug("Starting vibration - {0}ms with intensity {1}.", millis, level);
    if (UseFallback())
        StartPulses(millis);
    else
        haptics->Vibrate(millis, level);
}

void Vibrator::Stop() {
    core::Logger<"Vibration">().LogDebug("Stopping vibration.");
    if (UseFallback())
        pulsing = nullptr;
    else
        haptics->Stop();
}

// Starts one pulse at once, and another one for each 200 ms of the duration.
void Vibrator::StartPulses(std::int64_t millis) {
    // A running series goes on unchanged, and the new duration is dropped.
    if (pulsing) return;
    // Up to 30 % of a pulse may be missing to count as a whole one.
    constexpr std::int64_t roundedUp = pulseMillis * 3 / 10;
    // 340 ms give (340 + 60) / 200 = 2, but 339 ms give 1. Anything shorter than a pulse counts as
    // a whole one.
    pulsesLeft = (std::max(millis, pulseMillis) + roundedUp) / pulseMillis;
    core::Logger<"Vibration">().LogInfo("Starting {0} vibrations à {1}ms.", pulsesLeft, pulseMillis);
    pulsing = std::make_unique<engine::Living>();
    core::GlobalContext::GetService<app::TimerService>()->AddTimer(engine::Bind(pulsing.get(), [this] { OnPulse(); }),
                                                                   pulseMillis / 1000.0f, true);
    haptics->Vibrate(pulseMillis);
}

void Vibrator::OnPulse() {
    // The first pulse is not in the count, so a count of 2 means three pulses. The call after the
    // last one destroys the object that the timer's callback is bound to.
    if (pulsesLeft-- > 0)
        haptics->Vibrate(pulseMillis);
    else
        pulsing = nullptr;
}

}
