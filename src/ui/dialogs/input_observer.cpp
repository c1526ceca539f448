/*
 * Turns the input events of each update into press events for the listeners. Process picks out
 * starts and ends, Follow gives both the same id, and Propagate adds the version and the object
 * that was hit.
 */
#include "ui/dialogs/input_observer.h"

#include "app/context/application_signals.h"
#include "core/messaging/global_context.h"
#include "engine/ui/input/input.h"
#include "engine/ui/stage.h"

namespace quintara::ui {

using engine::EPointerPhase;

bool InputEvent::IsOver(const engine::SceneObject& object) const {
    return target && object.IsActiveInHierarchy() && target->IsBelow(object);
}

InputObserver::InputObserver() {
    core::GlobalContext::GetSignal<app::UnityUpdateSignal>().AddListener(engine::Bind<&InputObserver::Process>(this));
}

void InputObserver::Process(float) {
    // While nobody listens, presses are not followed either, so neither ids nor versions advance.
    if (!CaptureInput || eventSignal.GetListenerCount() == 0) return;
    for (const auto& event : engine::The<engine::Input>().Events()) {
        if (const auto* const pointer = std::get_if<engine::PointerEvent>(&event)) {
            if (pointer->phase == EPointerPhase::Move) continue;
            Follow(pointer->id, pointer->phase == EPointerPhase::Down, pointer->position);
        } else if (const auto* const other = std::get_if<engine::OtherButtonEvent>(&event)) {
            // The negated number keeps other buttons apart from pointers in pressIds: button 2 is
            // stored under -2.
            Follow(-other->button, other->isDown, other->position);
        }
    }
}

void InputObserver::Follow(int pointer, bool isStart, engine::Vector2 position) {
    if (isStart) pressIds[pointer] = nextId++;
    const auto known = pressIds.find(pointer);
    // An end whose pointer has no recorded start is still reported, with the id -1.
    Propagate(known == pressIds.end() ? -1 : known->second, isStart ? EInputPhases::Started : EInputPhases::Finished,
              position);
}

// The version increases at the start of each press, and again at its end.
void InputObserver::Propagate(int id, EInputPhases phase, engine::Vector2 position) {
    // For example, from version 4 a press starts with 5 and also ends with 5. Only after the
    // listeners were told does it become 6.
    if (phase == EInputPhases::Started) ++inputVersion;
    const auto hit = engine::The<engine::Stage>().HitTest(position);
    eventSignal.Dispatch({id, inputVersion, phase, position, hit.empty() ? nullptr : &hit.front()->Object()});
    if (phase == EInputPhases::Finished) ++inputVersion;
}

}
