#pragma once

#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/disposable.h"
#include "engine/ref.h"
#include "engine/time.h"

namespace quintara::app {

// Seconds between two updates of a countdown. With one update per second it would now and then skip a second.
constexpr float countdownInterval = 0.1f;

struct TimerHandle {
    int id = 0;  // 0: no timer

    explicit operator bool() const { return id != 0; }
    friend bool operator==(TimerHandle, TimerHandle) = default;
};

// Calls back after some time, once or repeatedly. It uses game time, so it runs faster when the game does. It continues
// while the window is minimized, where there are fewer frames.
//
// A timer is called at most once per frame, however long the frame was. Timers that are due in the same frame are
// called in the order in which they were added. One that is added during the calls of a frame waits for the next frame;
// one that is removed is still called in this frame.
class TimerService : public core::IService {
public:
    // Returns the instance that the core context will bind, for code that runs before that context exists.
    static std::shared_ptr<TimerService> Instance();
    TimerService();

    // The first call comes after `firstDelay` if that is given, otherwise after `delay`. With `exactDelay`, calls that
    // were missed in a long frame are made up for, one per frame. Adds nothing if the callback is empty or the delay
    // negative.
    TimerHandle AddTimer(engine::Callback<> callback, float delay, bool repeat = false, float firstDelay = -1,
                         bool exactDelay = false);
    void RemoveTimer(TimerHandle handle);  // does nothing if the timer has ended

    void PrintTimers() const;

private:
    struct Timer {
        TimerHandle handle;
        engine::Callback<> callback;
        float delay;
        bool repeat;
        bool exactDelay;
        double nextTrigger;
    };
    using Timers = std::vector<std::shared_ptr<Timer>>;

    void Update(float seconds);
    bool Run(Timer& timer);

    double currentSeconds = 0;
    int lastHandleId = 0;
    Timers timers;    // in the order of adding
    Timers inUpdate;  // kept as a member to avoid allocations in each frame
};

// Calls its listeners about once a second with the number of seconds that have passed. Time in the background is
// reported in the first frame after the return, before an answer of the backend can set a countdown anew. If the
// device's clock was set back, there are no calls until it has passed the time of the last one.
class RealtimeTimerService : public core::IService, public engine::IDisposable {
public:
    RealtimeTimerService();

    void AddListener(engine::Callback<float> listener);
    void RemoveListener(const engine::Callback<float>& listener);
    void Dispose() override;

private:
    void Update();

    engine::DateTime lastUpdateTime;
    std::vector<engine::Callback<float>> listeners;
    engine::Ref<TimerService> timers;
    TimerHandle timer;
};

}
