/*
 * Logs the state of the game's signals and components. The signal part reads the registry's
 * bindings afresh in each call, so it sees the current listeners; invalid ones are logged, not
 * removed. The component part hands a time limit to an observer, which reports through two
 * callbacks.
 */
#include "cheats/debug/system_observer_debugger.h"

#include <map>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"

namespace quintara::cheats {

void SystemObserverService::EnableObserving() {
    // The old value tells whether the handler is already added, so repeated calls don't add it
    // twice.
    if (std::exchange(isObserving, true)) return;
    core::GlobalContext::OnContextInstalled().Add(engine::Bind<&SystemObserverService::OnContextInstalled>(this));
}

void SystemObserverService::DisableObserving() {
    if (!std::exchange(isObserving, false)) return;
    core::GlobalContext::OnContextInstalled().Remove(engine::Bind<&SystemObserverService::OnContextInstalled>(this));
}

static std::vector<engine::SignalListenerInfo> ListenersOf(const engine::IBaseSignal& signal) {
    std::vector<engine::SignalListenerInfo> listeners;
    // GetListeners takes two lists; passing the same one for both gathers everything in a single
    // list.
    signal.GetListeners(&listeners, &listeners);
    return listeners;
}

void SystemObserverService::ValidateSystem() const {
    for (const auto& [type, signal] : engine::The<core::SignalRegistry>().GetBindings()) {
        for (const auto& listener : ListenersOf(*signal)) {
            if (listener.IsValid()) continue;
            // Created only for its text and not thrown, so the loop goes on to the other
            // listeners.
            const core::InvalidSignalListenerException fault(type.Name(), *signal, listener);
            core::Logger<SystemObserverService>().LogError("Invalid listener: {0}", fault.what());
        }
    }
}

void SystemObserverService::LogSignals(bool includeListeners) const {
    // Sorts the signals by name. It is a multimap, since a plain map would drop a second signal of
    // the same name.
    std::multimap<std::string_view, const engine::IBaseSignal*> signals;
    for (const auto& [type, signal] : engine::The<core::SignalRegistry>().GetBindings()) {
        signals.emplace(type.Name(), signal.get());
    }
    for (const auto& [name, signal] : signals) {
        const auto listeners = ListenersOf(*signal);
        std::string text = engine::Format("{0} with {1} listeners", name, listeners.size());
        if (includeListeners && !listeners.empty()) text += "\n";
        for (const auto& listener : listeners) {
            if (includeListeners) text += "\t" + listener.ToString() + "\n";
        }
        // The text goes in as an argument, so braces in a listener's name aren't read as
        // placeholders.
        engine::Log::Message("{0}", text);
    }
}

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
    // Set before Validate, so an edited limit already counts in this run.
    components.SetMaximalOvertime(engine::TimeSpan::FromSeconds(maximalOvertime));
    components.Validate();
    core::Logger<SystemObserverDebugger>().LogInfo("Observing {0} components", components.ObservedObjectCount());
}

}
