/*
 * Runs callbacks by two clocks. TimerService adds up the seconds of the update signal and calls
 * the timers whose trigger time has been reached. RealtimeTimerService hangs on it with a
 * repeating timer of delay 0, but measures the time that has passed by the UTC clock. Both call
 * through TryCall, so that one failing callback does not keep the others from their turn.
 */
#include "app/services/timer_service.h"

#include <algorithm>
#include <cmath>
#include <exception>

#include "app/context/application_signals.h"
#include "core/common/common_values.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"

namespace quintara::app {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;

// Logs a std::exception with the method that threw it and returns false. Anything thrown that does
// not derive from std::exception passes through.
template<class... A> static bool TryCall(const engine::Callback<A...>& callback, A... arguments) {
    try {
        callback(arguments...);
        return true;
    } catch (const std::exception& exception) {
        core::Logger<TimerService>().LogException("TimerExecutionException", "Del={0}.{1}(), InnerException={2}",
                                                  callback.GetMethod().declaringType, callback.GetMethod().name,
                                                  engine::ExceptionText(exception));
        return false;
    }
}

std::shared_ptr<TimerService> TimerService::Instance() { return core::SingleInstance<TimerService>::Get(); }

TimerService::TimerService() { GetSignal<UnityUpdateSignal>().AddListener(engine::Bind<&TimerService::Update>(this)); }

TimerHandle TimerService::AddTimer(engine::Callback<> callback, float delay, bool repeat, float firstDelay,
                                   bool exactDelay) {
    // Written as a negation so that a NaN delay is refused too, as every comparison with NaN is
    // false.
    if (!callback || !(delay >= 0)) return {};
    const TimerHandle handle{++lastHandleId};
    const double nextTrigger = currentSeconds + (firstDelay >= 0 ? firstDelay : delay);
    timers.push_back(
        std::make_shared<Timer>(Timer{handle, std::move(callback), delay, repeat, exactDelay, nextTrigger}));
    return handle;
}

void TimerService::RemoveTimer(TimerHandle handle) {
    std::erase_if(timers, [&](const auto& timer) { return timer->handle == handle; });
}

void TimerService::Update(float seconds) {
    currentSeconds += seconds;
    // The loop runs over a copy, because callbacks may add or remove timers. The shared pointers
    // keep a timer alive during its own call even if it removes itself.
    Timers running = std::exchange(inUpdate, {});
    running = timers;
    for (const auto& timer : running) {
        if (!Run(*timer)) RemoveTimer(timer->handle);
    }
    // Clearing lets go of removed timers but keeps the vector's capacity for the next frame.
    running.clear();
    inUpdate = std::move(running);
}

// Returns false if the timer has ended.
bool TimerService::Run(Timer& timer) {
    if (timer.nextTrigger > currentSeconds) return true;
    if (!TryCall(timer.callback)) {
        // The failed timer is normally still in the list here, as Update removes it after Run
        // returns. Its next call is then printed as zero or negative.
        PrintTimers();
        return false;
    }
    // With delay 1, a trigger at 10 and the time now 12.5, an exact timer is set to 11 and so is
    // due again in the next frame; any other is set to 13.5.
    timer.nextTrigger = (timer.exactDelay ? timer.nextTrigger : currentSeconds) + timer.delay;
    return timer.repeat && timer.callback.IsAlive();
}

void TimerService::PrintTimers() const {
    std::string text = "------------------------------------\n- Timer List Start -";
    for (const auto& timer : timers) {
        text += engine::Format("\n\nTimer:\nOwner: {0}\nRepeat: {1}\nNext Call: {2}",
                               timer->callback.GetMethod().declaringType, timer->repeat,
                               static_cast<float>(timer->nextTrigger - currentSeconds));
    }
    core::Logger<TimerService>().LogInfo(text + "\n\n- Timer List End -");
}

RealtimeTimerService::RealtimeTimerService()
    : lastUpdateTime(The<engine::Clock>().UtcNow()),
      timers(GetService<TimerService>()),
      timer(timers->AddTimer(engine::Bind<&RealtimeTimerService::Update>(this), 0, true)) {}

void RealtimeTimerService::AddListener(engine::Callback<float> listener) {
    if (std::ranges::find(listeners, listener) != listeners.end()) {
        core::LogManager::GetLogger<RealtimeTimerService>().LogWarning("Trying to add listener twice! Please check!");
        return;
    }
    listeners.push_back(std::move(listener));
}

void RealtimeTimerService::RemoveListener(const engine::Callback<float>& listener) { std::erase(listeners, listener); }

void RealtimeTimerService::Update() {
    // Only whole seconds are reported, and the clock mark moves by just as many. After 2.7 seconds
    // the listeners hear 2, and 0.7 counts towards the next call.
    const double seconds = std::floor((The<engine::Clock>().UtcNow() - lastUpdateTime).TotalSeconds());
    if (seconds < 1) return;
    lastUpdateTime = lastUpdateTime + engine::TimeSpan::FromSeconds(seconds);
    std::erase_if(listeners, [](const auto& listener) { return !listener.IsAlive(); });
    // Copied because a listener may add or remove listeners while it is called. One that throws
    // stays registered, unlike a failed timer.
    const auto called = listeners;
    for (const auto& listener : called) TryCall(listener, static_cast<float>(seconds));
}

void RealtimeTimerService::Dispose() {
    if (timers) timers->RemoveTimer(timer);
    // Handle ids start at 1, so a second Dispose looks for id 0 and removes nothing.
    timer = {};
}

}
