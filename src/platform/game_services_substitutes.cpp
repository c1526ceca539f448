/*
 * Replaces the real game services in two ways. EditorGameServices imitates a sign-in that succeeds
 * after a delay and, when its isSupported switch is off, turns requests down. NativeService has no
 * account at all: its sign-in is always rejected, yet it still tries once at the first user
 * update, like the real plugin.
 */
#include "platform/game_services_substitutes.h"

#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "player/game_state.h"
#include "ui/dialogs/popup.h"

namespace quintara::platform {

using engine::Promise;

static Promise<> NotSupportedInEditor() { return Promise<>::Rejected(engine::Error("Editor not supported")); }

void EditorGameServices::Describe(engine::Description<EditorGameServices>& d) {
    using D = EditorGameServices;
    d.Base<Component>().Fields<&D::isSupported, &D::authenticationDuration, &D::userId, &D::userName>();
}

// Support is checked first, so switching it off also rejects calls made after a sign-in. Otherwise
// the stored promise answers repeated calls, even once it is resolved, until ResetLoginPromise
// clears it.
Promise<> EditorGameServices::LoginToGameServices(bool) {
    if (!isSupported) return NotSupportedInEditor();
    if (gameServiceLoginPromise) return *gameServiceLoginPromise;
    core::Logger<EditorGameServices>().LogInfo("Login into GameServices");
    // The delay stands in for the player's answer: with the default of 3, the promise stays
    // pending for three seconds.
    core::GlobalContext::GetService<app::TimerService>()->AddTimer(
        engine::Bind<&EditorGameServices::OnLoggedInIntoGameServices>(this), authenticationDuration);
    return gameServiceLoginPromise.emplace();
}

void EditorGameServices::OnLoggedInIntoGameServices() {
    core::Logger<EditorGameServices>().LogInfo("OnLoggedInIntoGameServices");
    const auto promise = gameServiceLoginPromise;
    // After a reset there may be no promise, and the simulated sign-in then has no effect. A
    // promise that is already settled is not settled again.
    if (!promise || !promise->IsPending()) return;
    // Set before resolving, so that callbacks of the promise already see IsLoggedIn return true.
    isLoggedIn = true;
    promise->Resolve();
}

// Rejected even when isSupported is set, and isLoggedIn keeps its value.
Promise<> EditorGameServices::LogoutOfGameServices() { return NotSupportedInEditor(); }

Promise<> EditorGameServices::LoadAchievements() {
    return isSupported ? Promise<>::Resolved() : NotSupportedInEditor();
}

Promise<bool> EditorGameServices::UpdateAchievment(const std::string& achievementId, double percentageCompleted) {
    if (isSupported) {
        core::Logger<EditorGameServices>().LogInfo("Updating achievement {0}: {1}", achievementId, percentageCompleted);
    }
    // Missing support gives false rather than a rejection, unlike in LoadAchievements.
    return Promise<bool>::Resolved(isSupported);
}

// Needs no sign-in and never calls the given callback.
void EditorGameServices::ShowNativeAchievementDialog(engine::Callback<bool>, bool) {
    if (!isSupported) return;
    const auto popup = std::make_shared<ui::PopUpDialogContext>("EditorGameServices-NativeAchievements");
    popup->headerText = ui::FixedLocalizedText("Native achievements");
    popup->messageText = ui::FixedLocalizedText("Dummy dialog for native achievements");
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok);
    ui::OpenDialog(popup);
}

void NativeService::Init() {
    core::GlobalContext::GetSignal<player::UserUpdatedSignal>().AddListenerOnce(
        engine::Bind<&NativeService::OnUserUpdated>(this));
}

void NativeService::OnUserUpdated(const player::User&) {
    // LoginToGameServices always rejects here, so this handler runs each time and the logged
    // result is a constant false.
    LoginToGameServices(false).Catch([](const std::exception&) {
        core::Logger<NativeService>().LogDebug("OnLoggedInIntoGameServices Success: {0}", false);
    });
}

void NativeService::ShowRateMyApp() { core::Logger<NativeService>().LogWarning("ShowRateMyApp not implemented!"); }

Promise<> NativeService::LoginToGameServices(bool) {
    return Promise<>::Rejected(engine::Error("GameServices not implemented"));
}

Promise<> NativeService::LoadAchievements() { return Promise<>::Rejected(engine::Error("No GameServices Activated!")); }

// Reports failure as a value, so callers need no rejection handler for it.
Promise<bool> NativeService::UpdateAchievment(const std::string&, double) { return Promise<bool>::Resolved(false); }

}
