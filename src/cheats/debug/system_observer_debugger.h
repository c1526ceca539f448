#pragma once

#include "core/messaging/binding.h"
#include "core/messaging/observers.h"
#include "engine/component.h"
#include "engine/disposable.h"

namespace quintara::cheats {

// Finds listeners of the game's signals whose owner was destroyed without removing them. It searches on request, or
// whenever a context was installed.
class SystemObserverService : public core::IService, public engine::IDisposable {
public:
    void EnableObserving();
    void DisableObserving();
    void Dispose() override { DisableObserving(); }

    void ValidateSystem() const;
    void LogSignals(bool includeListeners) const;

private:
    void OnContextInstalled(const std::string&) { ValidateSystem(); }

    bool isObserving = false;
};

// Finds leaks: listeners that were never removed from signals, and destroyed components that are still referenced.
class SystemObserverDebugger : public engine::Component {
public:
    SystemObserverDebugger();
    static void Describe(engine::Description<SystemObserverDebugger>& d);

private:
    void EnableObserving() { signals.EnableObserving(); }
    void DisableObserving() { signals.DisableObserving(); }
    void ValidateSignals() { signals.ValidateSystem(); }
    void LogSignals() { signals.LogSignals(includeListeners); }
    void ValidateComponents();

    bool includeListeners = false;
    float maximalOvertime = 10;  // how many seconds after its destruction a component may still be referenced

    SystemObserverService signals;
    core::ComponentLifeObserver components;
};

}
