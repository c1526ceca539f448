#pragma once

#include <algorithm>
#include <string>

#include "app/services/observable.h"
#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/signal.h"

namespace quintara::player {

// Counts down in real time, also while the game is in the background. Setting the same time again raises no signal.
class Cooldown : public engine::Living {
public:
    explicit Cooldown(const std::string& name)
        : OnStarted("CD-Started-" + name),
          OnUpdated("CD-Updated-" + name),
          OnFinished("CD-Finished-" + name),
          OnTimeSet("CD-Set-" + name) {}

    float SecondsLeft() const { return secondsLeft; }
    engine::TimeSpan TimeLeft() const { return engine::TimeSpan::FromSeconds(secondsLeft); }
    bool HasCooldown() const { return secondsLeft > 0; }
    bool IsRunning() const { return isRunning; }

    void SetSecondsLeft(float seconds) {  // starts the countdown when above 0
        const float newSeconds = std::max(seconds, 0.0f);
        if (newSeconds == secondsLeft) return;
        const engine::TimeSpan oldTime = TimeLeft();
        Update(newSeconds);
        if (HasCooldown())
            Start();
        else
            Finish();
        OnTimeSet.Dispatch(oldTime, TimeLeft());
    }
    void Start() {
        if (isRunning) return;
        isRunning = true;
        Timer().AddListener(engine::Bind<&Cooldown::OnSecondsPassed>(this));
        OnStarted.Dispatch();
    }
    void Stop() {  // keeps the time that is left
        if (!isRunning) return;
        isRunning = false;
        Timer().RemoveListener(engine::Bind<&Cooldown::OnSecondsPassed>(this));
    }
    void Dispose() {  // stops it and removes all listeners; may be called by a listener
        Stop();
        OnStarted.Dispose();
        OnUpdated.Dispose();
        OnFinished.Dispose();
        OnTimeSet.Dispose();
    }

    engine::Signal<> OnStarted;
    engine::Signal<engine::TimeSpan> OnUpdated;  // the remaining time
    engine::Signal<> OnFinished;
    engine::Signal<engine::TimeSpan, engine::TimeSpan> OnTimeSet;  // old and new time

private:
    static app::RealtimeTimerService& Timer() { return *core::GlobalContext::GetService<app::RealtimeTimerService>(); }
    void OnSecondsPassed(float seconds) {
        if (!isRunning) return;
        Update(std::max(secondsLeft - seconds, 0.0f));
        if (isRunning && !HasCooldown()) Finish();
    }
    void Update(float newSeconds) {
        secondsLeft = newSeconds;
        OnUpdated.Dispatch(TimeLeft());
    }
    void Finish() {
        Stop();
        OnFinished.Dispatch();
    }

    float secondsLeft = 0;
    bool isRunning = false;
};

// Adds a stack each time the cooldown ends, up to a maximum.
class StackingCooldown : public engine::Living {
public:
    StackingCooldown(const std::string& name, int maxStackCount, float duration)
        : cooldown(name),
          currentStackCount("StackingCooldown-" + name),
          maxStackCount(maxStackCount),
          duration(duration) {
        cooldown.OnFinished.AddListener(engine::Bind<&StackingCooldown::AddStack>(this));
    }

    int MaxStackCount() const { return maxStackCount; }

    void SetCooldownTime(int currentStacks, int secondsLeft) {  // with values from the backend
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
    void Dispose() {
        cooldown.Dispose();
        currentStackCount.Dispose();
    }

    Cooldown cooldown;
    app::Observable<int> currentStackCount;

private:
    void AddStack() {
        if (isUpdating || currentStackCount.Value() >= maxStackCount) return;
        currentStackCount.SetValue(currentStackCount.Value() + 1);
        if (currentStackCount.Value() < maxStackCount) cooldown.SetSecondsLeft(duration);
        core::LogManager::GetLogger<StackingCooldown>().LogDebug("Cooldown Finished: Stack count = {0}, Cooldown: {1}",
                                                                 currentStackCount.Value(), cooldown.SecondsLeft());
    }

    const int maxStackCount;
    const float duration;  // of one stack, in seconds
    bool isUpdating = false;
};

}
