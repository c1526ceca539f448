/*
 * Keeps a list of typed entries and calls those that match a pointer event, in the order they were
 * added.
 */
#include "engine/ui/input/event_trigger.h"

namespace quintara::engine {

void EventTrigger::Entry::Describe(Description<Entry>& d) { d.Fields<&Entry::type, &Entry::callback>(); }

void EventTrigger::Describe(Description<EventTrigger>& d) { d.Base<Component>().Fields<&EventTrigger::triggers>(); }

void EventTrigger::AddListener(EEventTriggerType type, Callback<Pointer> listener) {
    // Each listener gets an entry of its own, even if one with this type exists.
    triggers.push_back({type, {}});
    triggers.back().callback.Add(std::move(listener));
}

void EventTrigger::Tell(EEventTriggerType type, const Pointer& pointer) const {
    const auto held = triggers;  // a listener may add others
    for (const Entry& entry : held) {
        if (entry.type == type) entry.callback(pointer);
    }
}

}
