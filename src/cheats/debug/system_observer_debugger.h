#pragma once

#include "app/services/developer_tools.h"
#include "core/messaging/observers.h"
#include "engine/component.h"

namespace quintara::cheats {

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

    app::SystemObserverService signals;
    core::ComponentLifeObserver components;
};

}
