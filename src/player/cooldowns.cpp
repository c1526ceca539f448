/*
 * Runs countdowns on the realtime timer and builds a counter of stacks on top of one. A Cooldown
 * listens to the timer only while it is running; each tick lowers the time, and at 0 it stops and
 * raises OnFinished. StackingCooldown hooks AddStack to that signal to start the next round. The
 * timer service must be bound before a countdown starts.
 */
#include "player/cooldowns.h"

#include <algorithm>

#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"

namespace quintara::player {

static app::RealtimeTimerService& Timer() { return *core::GlobalContext::GetService<app::RealtimeTimerService>(); }

Cooldown::Cooldown(const std::string& name)
    : OnStarted("CD-Started-" + name),
      OnUpdated("CD-Updated-" + name),
      OnFinished("CD-Finished-" + name),
      OnTimeSet("CD-Set-" + name) {}

void Cooldown::SetSecondsLeft(float seconds) {
    const float newSeconds = std::max(seconds, 0.0f);
    // Negative input counts as 0, so setting -3 on an ended cooldown returns here without a second
    // OnFinished.
    if (newSeconds == secondsLeft) return;
    const engine::TimeSpan oldTime = TimeLeft();
    Update(newSeconds);
    if (HasCooldown())
        Start();
    else
        Finish();
    OnTimeSet.Dispatch(oldTime, TimeLeft());
}

void Cooldown::Start() {
    if (isRunning) return;
    isRunning = true;
    Timer().AddListener(engine::Bind<&Cooldown::OnSecondsPassed>(this));
    OnStarted.Dispatch();
}

void Cooldown::Stop() {
    if (!isRunning) return;
    isRunning = false;
    Timer().RemoveListener(engine::Bind<&Cooldown::OnSecondsPassed>(this));
}

void Cooldown::Dispose() {
    Stop();
    OnStarted.Dispose();
    OnUpdated.Dispose();
    OnFinished.Dispose();
    OnTimeSet.Dispose();
}

void Cooldown::OnSecondsPassed(float seconds) {
    if (!isRunning) return;
    Update(std::max(secondsLeft - seconds, 0.0f));
    // A listener of OnUpdated may have stopped the cooldown or set it to 0 already; checking
    // isRunning again keeps OnFinished from being raised for it here.
    if (isRunning && !HasCooldown()) Finish();
}

void Cooldown::Update(float newSeconds) {
    secondsLeft = newSeconds;
    OnUpdated.Dispatch(TimeLeft());
}

void Cooldown::Finish() {
    // Stops before the signal, because a listener such as AddStack may set a new time. Start would
    // otherwise find isRunning still true and return, and the late Stop would end the new round.
    Stop();
    OnFinished.Dispatch();
}

StackingCooldown::StackingCooldown(const std::string& name, int maxStackCount, float duration)
    : cooldown(name),
      currentStackCount("StackingCooldown-" + name),
      maxStackCount(maxStackCount),
      duration(duration) {
    cooldown.OnFinished.AddListener(engine::Bind<&StackingCooldown::AddStack>(this));
}

void StackingCooldown::SetCooldownTime(int currentStacks, int secondsLeft) {
    // With a maximum of 3 and a duration of 60, (1, 90) counts down from 60, while (3, 90) sets
    // the cooldown to 0.
    const bool isCounting = secondsLeft >= 1 && currentStacks < maxStackCount;
    isUpdating = true;  // the signal of a cooldown that ends here must not add a stack
    try {
        cooldown.SetSecondsLeft(isCounting ? std::min(static_cast<float>(secondsLeft), duration) : 0);
    } catch (...) {  // a listener has thrown
        isUpdating = false;
        throw;
    }
    isUpdating = false;
    currentStackCount.SetValue(std::clamp(currentStacks, 0, maxStackCount));
    core::LogManager::GetLogger<StackingCooldown>().LogDebug("SecondsLeft: {0} -> Stack count = {1}, Cooldown: {2}",
                                                             secondsLeft, currentStackCount.Value(),
                                                             cooldown.SecondsLeft());
}

void StackingCooldown::Dispose() {
    cooldown.Dispose();
    currentStackCount.Dispose();
}

void StackingCooldown::AddStack() {
    if (isUpdating || currentStackCount.Value() >= maxStackCount) return;
    currentStackCount.SetValue(currentStackCount.Value() + 1);
    // With a maximum of 3, going from 1 to 2 starts another full round; going from 2 to 3 leaves
    // the cooldown ended.
    if (currentStackCount.Value() < maxStackCount) cooldown.SetSecondsLeft(duration);
    core::LogManager::GetLogger<StackingCooldown>().LogDebug("Cooldown Finished: Stack count = {0}, Cooldown: {1}",
                                                             currentStackCount.Value(), cooldown.SecondsLeft());
}

}
