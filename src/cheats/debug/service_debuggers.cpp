/*
 * Gives developers buttons to inspect and change stored options and feature states, and to open
 * error popups. The fields of each component are the arguments, and its buttons look up the
 * service at each call and pass them on. Results go to the log, apart from the popups that
 * ErrorTester opens.
 */
#include "cheats/debug/service_debuggers.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using core::LogManager::GetLogger;

void GameOptionsDebugger::Describe(engine::Description<GameOptionsDebugger>& d) {
    using D = GameOptionsDebugger;
    d.Base<Component>().Fields<&D::playerPrefsKey, &D::key, &D::value>().Call<&D::Load>("Load").Call<&D::SetOption>(
        "SetOption");
}

void GameOptionsDebugger::Load() {
    // Reads the storage directly and not the options service, so the log shows what is stored
    // under `playerPrefsKey`.
    GetLogger<GameOptionsDebugger>().LogInfo(GetService<toolbox::ILocalStorageReader>()->GetString(playerPrefsKey, ""));
}

void GameOptionsDebugger::SetOption() {
    GetService<app::GameOptionsService>()->SetOption(key, value);
    // Logs the storage again, to show whether the change has reached it.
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

void FeatureDebugger::OnCreated() {
    core::GlobalContext::GetSignal<app::FeatureStatusChangedSignal>().AddListener(
        engine::Bind<&FeatureDebugger::OnFeatureStatusChanged>(this));
}

void FeatureDebugger::OnFeatureStatusChanged(app::EFeatures changed, app::EFeatureStatus newStatus) {
    // There's no filter by `feature`, so changes of other features are logged too.
    GetLogger<FeatureDebugger>().LogInfo("Feature status changed: {0} - {1}", changed, newStatus);
}

void FeatureDebugger::GetStatus() {
    GetLogger<FeatureDebugger>().LogInfo("Status of '{0}' is {1}", feature,
                                         GetService<app::FeatureService>()->GetFeatureStatus(feature));
}
// `status` is only the input for this override; GetStatus logs the service's answer and leaves the
// field as it is.
void FeatureDebugger::OverrideStatus() { GetService<app::FeatureService>()->OverrideStatus(feature, status); }
void FeatureDebugger::ClearOverride() { GetService<app::FeatureService>()->ClearStatusOverride(feature); }
void FeatureDebugger::UpdateStates() { GetService<app::FeatureService>()->UpdateStates(); }

// Each button is bound to a method without parameters, so the error code is a template argument
// and each code has its own instance of Show.
void ErrorTester::Describe(engine::Description<ErrorTester>& d) {
    using D = ErrorTester;
    d.Base<Component>()
        .Field<&D::mode>("Mode")
        .Field<&D::reload>("Reload")
        .Field<&D::exceptionMessage>("ExceptionMessage")
        .Call<&D::Show<app::ErrorCodes::Default>>("TestDefault")
        .Call<&D::Show<app::ErrorCodes::NoConnection>>("TestNC")
        .Call<&D::Show<app::ErrorCodes::BackendTimeout>>("BackendTimeout")
        .Call<&D::Show<app::ErrorCodes::OutOfSync>>("OutOfSync")
        .Call<&D::Show<app::ErrorCodes::MultipleDevices>>("MultipleDevices")
        .Call<&D::Show<app::ErrorCodes::NoMatchServerConnection>>("NoMatchServerConnection")
        .Call<&D::Show<app::ErrorCodes::UpdateRequired>>("UpdateRequired")
        .Call<&D::Show<app::ErrorCodes::ServerNotReachable>>("ServerNotReachable")
        .Call<&D::Show<app::ErrorCodes::InvalidIpAdress>>("InvalidIpAdress");
}

void ErrorTester::Test(const app::GameErrorCode& code) const {
    const auto errors = GetService<app::ErrorService>();
    // `exceptionMessage` counts only in this mode and `reload` only in the next one; the mode with
    // custom buttons uses neither.
    if (mode == Modes::Exception) return errors->ShowError(code, std::runtime_error(exceptionMessage));
    if (mode == Modes::Error) return errors->ShowError(code, reload);
    // The callback captures just the pointer, which stays valid because the texts are string
    // literals.
    const auto say = [](const char* text) { return [text] { GetLogger<ErrorTester>().LogInfo(text); }; };
    errors->ShowError(code, {{ui::DefaultPopUpButtonLabels::Ok, say("Done!")},
                             {ui::DefaultPopUpButtonLabels::Cancel, say("Cancel!")}});
}

}
