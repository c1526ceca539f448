/*
 * Wraps one timer of the service at a time: Start and Repeat both go through Add, which stops the
 * previous one first.
 */
#include "pvp/connection/timer.h"

#include "core/messaging/global_context.h"

namespace quintara::pvp {

void Timer::Start(float seconds, engine::Callback<> callback) {
    Add(seconds, false, [this, callback] {
        // Stopping first lets the callback start this timer again without losing the new run.
        Stop();
        callback();
    });
}

void Timer::Repeat(float seconds, engine::Callback<> callback) { Add(seconds, true, std::move(callback)); }

void Timer::Add(float seconds, bool repeat, engine::Callback<> callback) {
    Stop();
    // The callback is bound to this object, so destroying it in Stop cuts off a call.
    run = std::make_unique<engine::Living>();
    timers = core::GlobalContext::GetService<app::TimerService>();
    handle = timers->AddTimer(engine::Bind(run.get(), [callback] { callback(); }), std::max(seconds, 0.0f), repeat, -1,
                              repeat);
}

void Timer::Stop() {
    if (run && timers) timers->RemoveTimer(handle);
    run = nullptr;
}

}
