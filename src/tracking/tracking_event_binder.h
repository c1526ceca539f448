#pragma once

#include <exception>

#include "app/services/observable.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/callback_list.h"
#include "engine/signal.h"

namespace quintara::player {
struct User;
}

namespace quintara::tracking {

// Binds tracking events, which are plain functions, to signals and observable values. The bindings end when the binder
// is destroyed.
//
//     events.Bind<social::ClanLeftSignal>(ClanLeftTrackingEvent);
//     events.Bind(user.tutorialProgress, TutorialProgressChangedTrackingEvent);  // (old value, new value)
//
// Exceptions of an event are logged, so they don't affect the game or other listeners.
class TrackingEventBinder : public virtual engine::Living {
public:
    template<class Signal, class Event> void Bind(Event event) {
        Listen(core::GlobalContext::GetSignal<Signal>(), event);
    }
    template<class T, class Event> void Bind(const app::Observable<T>& value, Event event) {
        value.Subscribe(Guarded<T, T>(event));
    }
    template<class... A, class Event> void Bind(engine::CallbackList<A...>& callbacks, Event event) {
        callbacks.Add(Guarded<A...>(event));
    }

private:
    template<class... A, class Event> void Listen(engine::Signal<A...>& signal, Event event) {
        signal.AddListener(Guarded<A...>(event));
    }
    template<class... A, class Event> engine::Callback<A...> Guarded(Event event) const {
        return {GetLife(), [event](engine::Passed<A>... arguments) {
                    try {
                        event(arguments...);
                    } catch (const std::exception& error) {
                        core::Logger<"ABaseTrackingEvent">().LogException("Tracking Error", error);
                    }
                }};
    }
};

}
