#include "account/login.h"

#include <algorithm>

#include "account/account_helper.h"
#include "account/login_answer.h"
#include "app/services/funnel_signals.h"
#include "app/services/native_bridges.h"
#include "backend/requests/account_requests.h"
#include "backend/transport.h"
#include "core/logging/log_manager.h"
#include "engine/preferences.h"
#include "engine/text.h"
#include "platform/game_services_plugin.h"
#include "player/account_signals.h"
#include "sdk/native_plugin.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/tutorial_level_definition.h"
#include "ui/localization/localization_service.h"

namespace quintara::account {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using platform::IGameServices;

static constexpr float gameServicesTimeout = 15;  // in seconds

static core::IBrendixLogger& LoginLog() { return core::Logger<LoadLocalPlayerDataCommand>(); }
static void ReportLoginProgress(int percent) { GetSignal<player::UpdateLoadingProgressSignal>().Dispatch(percent); }

// Empty if there is none. A damaged record is kept until the next login replaces it.
static std::string ReadRecord(const std::string& key) {
    const auto storage = GetService<toolbox::ILocalStorageReader>();
    if (!storage->HasValue(key)) return "";
    try {
        return engine::FromBytes<match::PlayerId>(storage->GetBytes(key)).id;
    } catch (const std::exception& error) {
        LoginLog().LogError("The stored player id is damaged: {0}", error.what());
        return "";
    }
}

static std::string ReadPlayerId(const std::string& key) {
    const std::string ownKey = backend::KeyOfServer(key);
    return ReadRecord(GetService<toolbox::ILocalStorageReader>()->HasValue(ownKey) ? ownKey : key);
}

// Saves at once, because losing the id of a new account means losing the account. Only the server to which the common
// id belongs replaces it: after an update, that server may have no record of its own yet.
void SavePlayerId(const std::string& key, const match::PlayerId& playerId) {
    const auto storage = GetService<toolbox::ILocalStorageWriter>();
    const std::string ownKey = backend::KeyOfServer(key), commonId = ReadRecord(key);
    if (commonId.empty() || commonId == ReadRecord(ownKey)) storage->SetBytes(key, engine::ToBytes(playerId));
    storage->SetBytes(ownKey, engine::ToBytes(playerId));
    engine::The<engine::Preferences>().Save();
    core::Logger<"SavePlayerIdCommand">().LogDebug("PlayerId saved under '{0}'!", ownKey);
}

// The instant app, a trial version of the game, stores the number of played tutorial levels in a cookie.
static void TakeOverInstantAppTutorial() {
    constexpr int levelCount = 5;
    const int apiLevel = app::AndroidVersionHelper::GetVersion();
    if (apiLevel <= 20)
        return LoginLog().LogDebug("Android version {0} does not support cookie api. Aborted.", apiLevel);
    const std::string cookie = engine::The<sdk::NativePlugin>().instantAppCookie;
    if (cookie.empty()) return LoginLog().LogDebug("No InstantAppCookie");
    LoginLog().LogDebug("Received Instant App Cookie: {0}", cookie);
    const auto level = engine::ParseNumber<int>(cookie);
    if (!level) return LoginLog().LogWarning("Failed to get instant app cookie");
    GetService<toolbox::ILocalStorageWriter>()->SetInt(
        tutorial::TUTORIAL_LEVEL_INDEX, *level >= levelCount ? tutorial::tutorialFinished : std::max(*level, 0));
}

void LoadLocalPlayerDataCommand::Execute() {
    login = std::make_unique<Login>(gameState, playerIdKey);
    login->Start();
}

void Login::Start() {
    LoginLog().LogDebug("Loading player");
    const std::string userId = ReadPlayerId(playerIdKey);
    // The player has restored another account, but services still have the data of the old one, so the game must
    // restart.
    if (gameState->IsProfileLoaded() && userId != gameState->PlayerId().id) return AccountHelper::ShowRestartPopup();
    LoginLog().LogDebug(userId.empty() ? "No user found in local storage" : "Found existing user id");
    userId.empty() ? SignInToGameServices() : LogIn(userId);
}

void Login::SignInToGameServices() {
    LoginLog().LogDebug("Checking for existing User in game services");
    ReportLoginProgress(20);
    signInTimer = GetService<app::TimerService>()->AddTimer(Bind<&Login::OnSignInTimeout>(this), gameServicesTimeout);
    GetSignal<app::GameServicesLoginRequestedSignal>().Dispatch();
    // Without the platform account a refused player can't come back, so it is also asked after he has signed out.
    GetService<IGameServices>()
        ->LoginToGameServices(refusal.has_value())
        .Done(Bind<&Login::OnSignedIn>(this), Bind<&Login::OnSignInFailed>(this));
}

// Returns false if the sign-in has already ended, so that only its first outcome counts.
bool Login::EndSignIn() {
    if (!signInTimer) return false;
    GetService<app::TimerService>()->RemoveTimer(std::exchange(signInTimer, {}));
    GetSignal<app::GameServicesLoginFinishedSignal>().Dispatch();
    return true;
}

void Login::OnSignInTimeout() {
    if (!EndSignIn()) return;
    LoginLog().LogWarning("Timeout while connecting to the game services, Creating Profile now");
    GetService<IGameServices>()->ResetLoginPromise();
    GoOnWithoutLinkedGame();
}

void Login::OnSignInFailed(const std::exception& failure) {
    if (!EndSignIn()) return;
    LoginLog().LogDebug("Unable to login to native services: {0}", failure.what());
    GoOnWithoutLinkedGame();
}

void Login::OnSignedIn() {
    if (!EndSignIn()) return;
    const auto services = GetService<IGameServices>();
    if (services->UserId().empty()) {
        LoginLog().LogDebug("Did not get native identifier from native service, create new user");
        return GoOnWithoutLinkedGame();
    }
    ReportLoginProgress(24);
    if (refusal) return RegainAccess(services->Proof());
    const auto restore = [this](const player::CloudData& found) {
        GetSignal<player::RestoreUserSignal>().Dispatch();
        LogIn(found.userId);
    };
    const auto beginAnew = [this](const std::exception& reason) {
        LoginLog().LogInfo("{0}", reason.what());
        // A failed request has opened an error popup. There may be a linked game, so the reload searches again.
        if (!dynamic_cast<const backend::BackendException*>(&reason)) LogIn("");
    };
    AccountHelper::ShowAccountRestore({.google = services->Proof()}).Done(Bind(this, restore), Bind(this, beginAnew));
}

void Login::RegainAccess(const std::string& proof) {
    const auto onFound = [this](const player::CloudData& found) {
        found.userId == ReadPlayerId(playerIdKey) ? LogIn(found.userId) : BeginAnew();
    };
    backend::GetUserByAccountBackendRequest::SendRequest(proof, "", "", false, backend::EFailureHandler::Log)
        .Done(Bind(this, onFound), Bind(this, [this](const std::exception&) { GoOnWithoutLinkedGame(); }));
}

// The account is closed to this device, so the device starts like a new one.
void Login::BeginAnew() {
    if (gameState->IsProfileLoaded()) {
        return AccountHelper::ShowRestartPopup("label_header_accessLost", "label_message_accessLost");
    }
    refusal.reset();
    AccountHelper::SwitchAccount("");
    SignInToGameServices();
}

void Login::GoOnWithoutLinkedGame() {
    if (!refusal) return LogIn("");
    GetSignal<backend::BackendRequestFailedSignal>().Dispatch(std::string(backend::routes.login.path), *refusal);
}

void Login::LogIn(const std::string& userId) {
    ReportLoginProgress(40);
    TakeOverInstantAppTutorial();
    LoginLog().LogDebug("Requesting user data from backend!");
    if (userId.empty()) GetSignal<app::RegisterRequestedSignal>().Dispatch();
    const auto onAnswer = [this, isNew = userId.empty()](const backend::BackendLoginResponse& answer) {
        if (isNew) GetSignal<app::RegisterCompletedSignal>().Dispatch();
        OnAnswer(answer);
    };
    const std::string& language = GetService<ui::LocalizationService>()->GetCurrentLanguage()->backendCode;
    backend::LoginUserBackendRequest::SendRequest(userId, language, false, backend::EFailureHandler::None)
        .Done(Bind(this, onAnswer), Bind<&Login::OnFailure>(this));
}

void Login::OnFailure(const std::exception& failure) {
    LoginLog().LogError("{0}", failure.what());
    const auto* const refused = dynamic_cast<const backend::BackendException*>(&failure);
    const bool isUnknownDevice = refused && refused->httpErrorCode == backend::EHttpErrorCode::MultipleDevices;
    if (isUnknownDevice && !refusal) {
        refusal = *refused;
        return SignInToGameServices();
    }
    GetSignal<backend::BackendRequestFailedSignal>().Dispatch(std::string(backend::routes.login.path), failure);
}

// An answer that can't be applied counts as a failed request. Otherwise the loading screen would never end.
void Login::OnAnswer(const backend::BackendLoginResponse& answer) {
    try {
        ApplyLoginAnswer(answer, *gameState);
    } catch (const std::exception& error) {
        GetSignal<backend::BackendRequestFailedSignal>().Dispatch(std::string(backend::routes.login.path), error);
    }
}

}
