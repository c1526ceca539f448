/*
 * Turns the pointer hooks of a component into a choice by type, so that reactions can be stored as
 * data. Each hook passes its type and the pointer on to Tell, which searches the entries.
 */
#pragma once

#include "engine/event.h"
#include "engine/ui/input/pointer.h"

namespace quintara::engine {

enum class EEventTriggerType { PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick };

// Forwards the pointer events of its object to calls in data, and to listeners that are not components.
class EventTrigger : public Component, public IPointerOver, public IPointerPress, public IPointerClick {
public:
    // Several entries may have the same type; all of them are called.
    struct Entry {
        static void Describe(Description<Entry>& d);
        EEventTriggerType type = EEventTriggerType::PointerClick;
        Event<Pointer> callback;
    };

    static void Describe(Description<EventTrigger>& d);

    void AddListener(EEventTriggerType type, Callback<Pointer> listener);

    // As the class implements all three interfaces, Input stops its search at this object while
    // the component is active. Controls further up then miss these events, even if no entry has
    // their type.
    void OnPointerEnter(const Pointer& pointer) override { Tell(EEventTriggerType::PointerEnter, pointer); }
    void OnPointerExit(const Pointer& pointer) override { Tell(EEventTriggerType::PointerExit, pointer); }
    void OnPointerDown(const Pointer& pointer) override { Tell(EEventTriggerType::PointerDown, pointer); }
    void OnPointerUp(const Pointer& pointer) override { Tell(EEventTriggerType::PointerUp, pointer); }
    void OnPointerClick(const Pointer& pointer) override { Tell(EEventTriggerType::PointerClick, pointer); }

private:
    void Tell(EEventTriggerType type, const Pointer& pointer) const;

    std::vector<Entry> triggers;
};

}
