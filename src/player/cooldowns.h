#pragma once

#include <string>

#include "app/services/observable.h"
#include "engine/signal.h"
#include "engine/time.h"

namespace quintara::player {

// Counts down in real time, also while the game is in the background. Setting the same time again raises no signal.
class Cooldown : public engine::Living {
public:
    explicit Cooldown(const std::string& name);

    float SecondsLeft() const { return secondsLeft; }
    engine::TimeSpan TimeLeft() const { return engine::TimeSpan::FromSeconds(secondsLeft); }
    bool HasCooldown() const { return secondsLeft > 0; }
    bool IsRunning() const { return isRunning; }

    void SetSecondsLeft(float seconds);  // starts the countdown when above 0
    void Start();
    void Stop();     // keeps the time that is left
    void Dispose();  // stops it and removes all listeners; may be called by a listener

    engine::Signal<> OnStarted;
    engine::Signal<engine::TimeSpan> OnUpdated;  // the remaining time
    engine::Signal<> OnFinished;
    engine::Signal<engine::TimeSpan, engine::TimeSpan> OnTimeSet;  // old and new time

private:
    void OnSecondsPassed(float seconds);
    void Update(float newSeconds);
    void Finish();

    float secondsLeft = 0;
    bool isRunning = false;
};

// Adds a stack each time the cooldown ends, up to a maximum.
class StackingCooldown : public engine::Living {
public:
    StackingCooldown(const std::string& name, int maxStackCount, float duration);

    int MaxStackCount() const { return maxStackCount; }

    void SetCooldownTime(int currentStacks, int secondsLeft);  // with values from the backend
    void Dispose();

    Cooldown cooldown;
    app::Observable<int> currentStackCount;

private:
    void AddStack();

    const int maxStackCount;
    const float duration;  // of one stack, in seconds
    bool isUpdating = false;
};

}
