#pragma once

#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/disposable.h"
#include "engine/ref.h"
#include "engine/time.h"

namespace quintara::app {

struct TimerHandle {
    int id = 0;  // 0: no timer

    explicit operator bool() const { return id != 0; }
    friend bool operator==(TimerHandle, TimerHandle) = default;
};

// Calls back after a time, once or again and again. The time is the game's: it runs faster when the game does. It goes
// on while the window is minimized, where there are fewer frames.
//
// A frame calls a timer once at the most, however long it was. Who is due in the same frame is called in the order of
// adding. Who is added during a frame's calls waits for the next frame; who is removed is still called in this one.
class TimerService : public core::IService {
public:
    // The one that the core context binds, for code that runs before there is one.
    static std::shared_ptr<TimerService> Instance();
    TimerService();

    // The first call comes after the first delay, if there is one, or else after the delay. With an exact delay, calls
    // that a long frame has held up are made up for, one a frame. Adds nothing when there is nothing to call or the
    // delay is negative.
    TimerHandle AddTimer(engine::Callback<> callback, float delay, bool repeat = false, float firstDelay = -1,
                         bool exactDelay = false);
    void RemoveTimer(TimerHandle handle);  // one that has ended, or none, is fine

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
    Timers inUpdate;  // kept, so that a frame allocates nothing
};

// Tells about once a second how many seconds have passed, those in the background included: they come with the first
// call after the return. While the device's clock is behind the last call, nothing comes.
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
