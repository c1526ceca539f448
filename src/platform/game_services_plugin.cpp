/*
 * Connects the game to the device's game services: it queries the client for the account, runs
 * sign-in and sign-out, and reports and shows achievements. A sign-in in progress is held as one
 * promise, which LoginToGameServices creates and OnAuthenticated takes out and settles. Beside it,
 * a stored preference flag decides whether an unforced sign-in may ask the player. Sign-in
 * results, signing out, leaving the game while being asked and closing the achievement list all
 * update that flag.
 */
#include "platform/game_services_plugin.h"

#include <utility>

#include "app/context/application_signals.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/preferences.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress_definitions.h"
#include "sdk/game_services.h"
#include "ui/localization/localized_text.h"

namespace quintara::platform {

using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::Promise;
using engine::The;

static core::IBrendixLogger& SignInLog() { return core::Logger<GameServicesPlugin>(); }

// The value outlasts the session, so what is written here decides whether the next start asks the
// player.
static void SetRequestedFlag(int value) { The<engine::Preferences>().SetInt(GameServicesPlugin::KEY_REQUESTED, value); }

static void LogMissedSignIn(const std::exception& failure) {
    SignInLog().LogDebug("Not signed in: {0}", failure.what());
}

void GameServicesPlugin::Init() {
    // The client is activated before the listeners that use it are added.
    The<sdk::GameServices>().Activate();
    GetSignal<player::UserUpdatedSignal>().AddListenerOnce(Bind<&GameServicesPlugin::OnUserUpdated>(this));
    GetSignal<app::GameToBackgroundSignal>().AddListener(Bind<&GameServicesPlugin::OnGameToBackground>(this));
}

// This and the next three queries ask the client on each call. Nothing is cached, so a sign-out
// outside this class shows at once.
bool GameServicesPlugin::IsLoggedIn() const { return The<sdk::GameServices>().IsAuthenticated(); }
std::string GameServicesPlugin::UserId() const { return The<sdk::GameServices>().Id(); }
std::string GameServicesPlugin::UserName() const { return The<sdk::GameServices>().UserName(); }
std::string GameServicesPlugin::Proof() const { return The<sdk::GameServices>().Secret(); }

void GameServicesPlugin::OnUserUpdated(const player::User&) {
    // An unforced attempt is often rejected, for instance after an earlier refusal, so the failure
    // is only logged at debug level.
    LoginToGameServices(false).Catch(Bind<&LogMissedSignIn>());
}

Promise<> GameServicesPlugin::LoginToGameServices(bool forced) {
    auto& client = The<sdk::GameServices>();
    // Callers during a running sign-in share its promise, so the player is not asked twice. This
    // also holds for a forced call. After ResetLoginPromise a new attempt can begin.
    if (gameServiceLoginPromise) return *gameServiceLoginPromise;
    if (!client.HasLocalUser()) return Promise<>::Rejected(engine::Error("The local user is null"));
    if (client.IsAuthenticated()) {
        SignInLog().LogDebug("Already logged in into GameServices!");
        return Promise<>::Resolved();
    }
    // A missing flag counts as LOGGED_IN, which lets the very first start ask. After a refusal the
    // flag is 0: an unforced call is rejected here, a forced one goes on.
    if (!forced && The<engine::Preferences>().GetInt(KEY_REQUESTED, LOGGED_IN) != LOGGED_IN) {
        return Promise<>::Rejected(engine::Error("Already Requested Once, User needs to sign in manually"));
    }
    // Lifts an earlier refusal for this attempt. OnAuthenticated writes the final value, and
    // OnGameToBackground sets the refusal again if the player leaves before answering.
    SetRequestedFlag(LOGGED_IN);
    // The promise is stored before Authenticate is called, so that OnAuthenticated finds it even
    // if the answer comes at once. The local copy is needed because OnAuthenticated empties the
    // field.
    const Promise<> promise = gameServiceLoginPromise.emplace();
    SignInLog().LogInfo("Login into GameServices");
    client.Authenticate(Bind<&GameServicesPlugin::OnAuthenticated>(this));
    return promise;
}

// Settles the promise last, because its callbacks may sign in or out again.
void GameServicesPlugin::OnAuthenticated(bool isSuccess) {
    SignInLog().LogDebug("OnLoggedInIntoGameServices Success: {0}", isSuccess);
    // Emptying the field first lets a callback of the promise start a new sign-in instead of
    // receiving the old, settled promise.
    const auto promise = std::exchange(gameServiceLoginPromise, std::nullopt);
    // After ResetLoginPromise nobody waits for this answer, so it changes neither a promise nor
    // the flag.
    if (!promise || !promise->IsPending()) return;
    // Written before the promise is settled, so that a sign-out made by a callback is not
    // overwritten.
    SetRequestedFlag(isSuccess ? LOGGED_IN : LOGGED_OUT);
    if (isSuccess) {
        SignInLog().LogInfo("Logged in into GameServices! User: {0}", UserName());
        promise->Resolve();
    } else {
        SignInLog().LogWarning("Login into GameServices failed!");
        promise->Reject(engine::Error("Login Failed"));
    }
}

// Resolves in all three cases, so a caller cannot tell from the promise whether anyone was signed
// in. The flag changes only on a real sign-out.
Promise<> GameServicesPlugin::LogoutOfGameServices() {
    auto& client = The<sdk::GameServices>();
    if (!client.HasLocalUser()) {
        SignInLog().LogDebug("The local user is null");
    } else if (client.IsAuthenticated()) {
        SignInLog().LogInfo("Signing out user from game services!");
        SetRequestedFlag(LOGGED_OUT);
        client.SignOut();
    } else {
        SignInLog().LogDebug("User is not logged in into GameServices! Nothing to do here...");
    }
    return Promise<>::Resolved();
}

// A player who leaves while he is asked has refused. One who leaves before, for instance without a connection, has not.
void GameServicesPlugin::OnGameToBackground() {
    // The stored promise shows that the player is being asked. It stays in place, so a success
    // that arrives later still sets the flag back to LOGGED_IN.
    if (IsLoggedIn() || !gameServiceLoginPromise) return;
    SignInLog().LogDebug("Not signed in when going to the background: only a forced sign-in tries again");
    SetRequestedFlag(LOGGED_OUT);
}

Promise<> GameServicesPlugin::LoadAchievements() { return Promise<>::Rejected(engine::Error("not implemented")); }

Promise<bool> GameServicesPlugin::UpdateAchievment(const std::string& achievementId, double percentageCompleted) {
    // Copies of a promise share their state, so the callback's copy settles the one returned. A
    // failed report resolves with false instead of rejecting.
    const Promise<bool> promise;
    The<sdk::GameServices>().ReportProgress(achievementId, percentageCompleted,
                                            [promise](bool isSuccess) { promise.Resolve(isSuccess); });
    return promise;
}

void GameServicesPlugin::ShowNativeAchievementDialog(engine::Callback<bool>, bool) {
    if (IsLoggedIn()) return ShowAchievements();
    // A forced sign-in ignores an earlier refusal. The list opens only after success; a failure is
    // just logged.
    LoginToGameServices(true).Done(Bind<&GameServicesPlugin::ShowAchievements>(this), Bind<&LogMissedSignIn>());
}

// On a real platform the list comes from its developer console; the stand-in gets it from the game's data.
void GameServicesPlugin::ShowAchievements() {
    std::vector<sdk::GameServices::Achievement> achievements;
    for (const auto* stat : player::Database().achievementDatabase.playerStats) {
        for (const auto& milestone : stat->playerMileStones) {
            // A milestone without an id has no counterpart on the platform and is left out.
            if (milestone.androidId.empty()) continue;
            const ui::LocalizedText description(milestone.mileStoneDescription,
                                                ui::LocalizedNumber(milestone.requiredCounter));
            achievements.push_back(
                {milestone.androidId, ui::LocalizedText(stat->statName).Localize(), description.Localize()});
        }
    }
    The<sdk::GameServices>().ShowAchievements(achievements, Bind<&GameServicesPlugin::OnAchievementsClosed>(this));
}

void GameServicesPlugin::OnAchievementsClosed() {
    // The player may have signed out while the list was open. That counts as a refusal, so the
    // next start does not ask again.
    if (IsLoggedIn()) return;
    SignInLog().LogDebug("User loggout out of GameServices in Achievement UI");
    SetRequestedFlag(LOGGED_OUT);
}

}
