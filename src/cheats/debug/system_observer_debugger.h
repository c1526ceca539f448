#pragma once

#include "app/services/developer_tools.h"
#include "core/messaging/observers.h"
#include "engine/component.h"

namespace quintara::cheats {

// Finds what outlives its end: listeners that were never removed from the game's signals, and destroyed components that
// somebody still refers to.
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
    float maximalOvertime = 10;  // in seconds, for which a destroyed component may still be referred to

    app::SystemObserverService signals;
    core::ComponentLifeObserver components;
};

}
