/*
 * Gives developers access to running services. Three components publish fields and methods by name
 * in Describe; their calls go to services, mostly with the current values of those fields, and
 * write to the log or open a popup. SystemObserverService instead walks through the bound signals,
 * to report invalid listeners or to list them all.
 */
#include "app/services/developer_tools.h"

#include <map>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "core/messaging/observers.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::app {

using core::GlobalContext::GetService;
using core::LogManager::GetLogger;

void GameOptionsDebugger::Describe(engine::Description<GameOptionsDebugger>& d) {
    using D = GameOptionsDebugger;
    d.Base<Component>().Fields<&D::playerPrefsKey, &D::key, &D::value>().Call<&D::Load>("Load").Call<&D::SetOption>(
        "SetOption");
}

// Reads the stored text itself rather than asking GameOptionsService, so the log shows what the
// storage returns for that key, or an empty text if there is nothing.
void GameOptionsDebugger::Load() {
    GetLogger<GameOptionsDebugger>().LogInfo(GetService<toolbox::ILocalStorageReader>()->GetString(playerPrefsKey, ""));
}

void GameOptionsDebugger::SetOption() {
    GetService<GameOptionsService>()->SetOption(key, value);
    // Logs the storage again, to show the effect of the change.
    Load();
}

void FeatureDebugger::Describe(engine::Description<FeatureDebugger>& d) {
    using D = FeatureDebugger;
    d.Base<Component>()
        .Field<&D::feature>("Feature")
        .Field<&D::status>("Status")
        .Call<&D::GetStatus>("GetStatus")
        .Call<&D::OverrideStatus>("OverrideStatus")
        .Call<&D::ClearOverride>("ClearOverride")
        .Call<&D::UpdateStates>("UpdateStates");
}

// Listens from its creation on, so changes made elsewhere in the game are logged too.
void FeatureDebugger::OnCreated() {
    core::GlobalContext::GetSignal<FeatureStatusChangedSignal>().AddListener(
        engine::Bind<&FeatureDebugger::OnFeatureStatusChanged>(this));
}

void FeatureDebugger::OnFeatureStatusChanged(EFeatures changed, EFeatureStatus newStatus) {
    GetLogger<FeatureDebugger>().LogInfo("Feature status changed: {0} - {1}", changed, newStatus);
}

void FeatureDebugger::GetStatus() {
    GetLogger<FeatureDebugger>().LogInfo("Status of '{0}' is {1}", feature,
                                         GetService<FeatureService>()->GetFeatureStatus(feature));
}
void FeatureDebugger::OverrideStatus() { GetService<FeatureService>()->OverrideStatus(feature, status); }
void FeatureDebugger::ClearOverride() { GetService<FeatureService>()->ClearStatusOverride(feature); }
void FeatureDebugger::UpdateStates() { GetService<FeatureService>()->UpdateStates(); }

void ErrorTester::Describe(engine::Description<ErrorTester>& d) {
    using D = ErrorTester;
    // The error code is a template argument, so each Show is a method without parameters that can
    // be published under its own name.
    d.Base<Component>()
        .Field<&D::mode>("Mode")
        .Field<&D::reload>("Reload")
        .Field<&D::exceptionMessage>("ExceptionMessage")
        .Call<&D::Show<ErrorCodes::Default>>("TestDefault")
        .Call<&D::Show<ErrorCodes::NoConnection>>("TestNC")
        .Call<&D::Show<ErrorCodes::BackendTimeout>>("BackendTimeout")
        .Call<&D::Show<ErrorCodes::OutOfSync>>("OutOfSync")
        .Call<&D::Show<ErrorCodes::MultipleDevices>>("MultipleDevices")
        .Call<&D::Show<ErrorCodes::NoMatchServerConnection>>("NoMatchServerConnection")
        .Call<&D::Show<ErrorCodes::UpdateRequired>>("UpdateRequired")
        .Call<&D::Show<ErrorCodes::ServerNotReachable>>("ServerNotReachable")
        .Call<&D::Show<ErrorCodes::InvalidIpAdress>>("InvalidIpAdress");
}

// Each mode tries another overload of ShowError. `reload` counts only in the mode Error: with an
// exception the default applies, which demands a reload, and the custom buttons replace it.
void ErrorTester::Test(const GameErrorCode& code) const {
    const auto errors = GetService<ErrorService>();
    if (mode == Modes::Exception) return errors->ShowError(code, std::runtime_error(exceptionMessage));
    if (mode == Modes::Error) return errors->ShowError(code, reload);
    const auto say = [](const char* text) { return [text] { GetLogger<ErrorTester>().LogInfo(text); }; };
    errors->ShowError(code, {{ui::DefaultPopUpButtonLabels::Ok, say("Done!")},
                             {ui::DefaultPopUpButtonLabels::Cancel, say("Cancel!")}});
}

void SystemObserverService::EnableObserving() {
    // The flag keeps repeated calls from adding the listener twice, which would check everything
    // twice per context.
    if (std::exchange(isObserving, true)) return;
    core::GlobalContext::OnContextInstalled().Add(engine::Bind<&SystemObserverService::OnContextInstalled>(this));
}

void SystemObserverService::DisableObserving() {
    // Dispose also comes here, possibly without any observing before.
    if (!std::exchange(isObserving, false)) return;
    core::GlobalContext::OnContextInstalled().Remove(engine::Bind<&SystemObserverService::OnContextInstalled>(this));
}

static std::vector<engine::SignalListenerInfo> ListenersOf(const engine::IBaseSignal& signal) {
    std::vector<engine::SignalListenerInfo> listeners;
    // Both lists go into the same vector, as the callers make no difference between them.
    signal.GetListeners(&listeners, &listeners);
    return listeners;
}

void SystemObserverService::ValidateSystem() const {
    for (const auto& [type, signal] : engine::The<core::SignalRegistry>().GetBindings()) {
        for (const auto& listener : ListenersOf(*signal)) {
            if (listener.IsValid()) continue;
            // Built only for its text and not thrown, so the search goes on and one run reports
            // each invalid listener.
            const core::InvalidSignalListenerException fault(type.Name(), *signal, listener);
            GetLogger<SystemObserverService>().LogError("Invalid listener: {0}", fault.what());
        }
    }
}

void SystemObserverService::LogSignals(bool includeListeners) const {
    // Sorts the signals by name; a multimap keeps those whose types share one.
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
        // Passed as an argument, so braces in the text are not read as placeholders.
        engine::Log::Message("{0}", text);
    }
}

}
