#include "cheats/debug/system_observer_debugger.h"

#include "core/logging/log_manager.h"

namespace quintara::cheats {

using Entry = core::ComponentLifeObserver::Entry;

static void OnUndeadDetected(const Entry& entry) {
    const auto info = engine::Format("{0}/{1} ({2}), {3}", entry.Scene, entry.Name, entry.Type, entry.WarningCounter);
    core::Logger<SystemObserverDebugger>().LogException("Undead", core::UndeadObjectException(info));
}

static void OnUndeadCollected(const Entry& entry) {
    core::Logger<SystemObserverDebugger>().LogInfo("Collected at last: {0}/{1} ({2})", entry.Scene, entry.Name,
                                                   entry.Type);
}

SystemObserverDebugger::SystemObserverDebugger() : components({}, OnUndeadDetected, OnUndeadCollected) {}

void SystemObserverDebugger::Describe(engine::Description<SystemObserverDebugger>& d) {
    using D = SystemObserverDebugger;
    d.Base<Component>()
        .Fields<&D::includeListeners, &D::maximalOvertime>()
        .Call<&D::EnableObserving>("EnableObserving")
        .Call<&D::DisableObserving>("DisableObserving")
        .Call<&D::ValidateSignals>("ValidateSignals")
        .Call<&D::LogSignals>("LogSignals")
        .Call<&D::ValidateComponents>("ValidateComponents");
}

void SystemObserverDebugger::ValidateComponents() {
    components.SetMaximalOvertime(engine::TimeSpan::FromSeconds(maximalOvertime));
    components.Validate();
    core::Logger<SystemObserverDebugger>().LogInfo("Observing {0} components", components.ObservedObjectCount());
}

}
