#include "core/messaging/observers.h"

#include "engine/scenes.h"
#include "engine/world.h"

namespace quintara::core {

void ValidateListeners(
    SignalObserver& signals,
    const std::function<void(const SignalObserver::Instance&, const engine::SignalListenerInfo&)>& errorCallback) {
    signals.UpdateReferences();
    for (const auto& signal : signals.GetInstances()) {
        std::vector<engine::SignalListenerInfo> listeners;
        signal.Reference->GetListeners(&listeners, &listeners);
        for (const auto& listener : listeners) {
            if (!listener.IsValid()) errorCallback(signal, listener);
        }
    }
}

void ComponentLifeObserver::Observe(const engine::Component& target) {
    if (references.contains(target.Id())) return;
    const engine::SceneObject& object = target.Object();
    references[target.Id()] = {object.Path(), object.GetScene()->Name(), engine::SimpleName(typeid(target)),
                               target.GetLife()};
}

void ComponentLifeObserver::Validate() {
    for (const auto* each : engine::The<engine::SceneSystem>().FindAllActive<engine::Component>()) Observe(*each);
    const auto now = engine::The<engine::Clock>().UtcNow();
    for (auto each = references.begin(); each != references.end();) {
        each = IsOver(each->second, now) ? references.erase(each) : std::next(each);
    }
}

bool ComponentLifeObserver::IsOver(Entry& entry, engine::DateTime now) const {
    if (entry.Reference->IsAlive()) return false;
    if (entry.Reference->Holders() == 1) {  // only this entry
        if (entry.WarningCounter > 0) undeadCollected(entry);
        return true;
    }
    if (entry.DestructionTimestamp == engine::DateTime()) {
        entry.DestructionTimestamp = now;
    } else if (now - entry.DestructionTimestamp >= maximalOvertime) {
        ++entry.WarningCounter;
        undeadDetected(entry);
        entry.DestructionTimestamp = now;
    }
    return false;
}

}
