/*
 * Calculates the priority of a season from its status and timer, while other events keep the
 * number they were given.
 */
#include "meta/events/live_event.h"

#include "engine/error.h"

namespace quintara::meta {

int Event::GetPriority() const {
    if (type != EEventTypes::SeasonEvent) return priority;
    // Checked before the cooldown, so a finished season gets 5 even without one.
    if (state.Status() == EEventStatus::Finished) return 5;
    if (!state.Timer().HasCooldown()) return 0;
    if (state.Status() == EEventStatus::Running) return 4;
    return state.Status() == EEventStatus::Scheduled ? 3 : 0;
}

void Event::SetPriority(int newPriority) {
    if (type == EEventTypes::SeasonEvent) {
        throw engine::Error("Season priority is calculated and cannot be modified.");
    }
    priority = newPriority;
}

}
