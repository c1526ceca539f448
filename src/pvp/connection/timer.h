#pragma once

#include <memory>

#include "app/services/timer_service.h"

namespace quintara::pvp {

// A timer of the `TimerService` that stops when it is destroyed. After `Stop`, the callback is never called, not even
// in the same frame.
class Timer {
public:
    Timer() = default;
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;
    ~Timer() { Stop(); }

    // These two replace a running timer.
    void Start(float seconds, engine::Callback<> callback);
    void Repeat(float seconds, engine::Callback<> callback);
    void Stop();
    bool IsRunning() const { return run != nullptr; }

private:
    void Add(float seconds, bool repeat, engine::Callback<> callback);

    std::unique_ptr<engine::Living> run;
    engine::Ref<app::TimerService> timers;
    app::TimerHandle handle;
};

}
