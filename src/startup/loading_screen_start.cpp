/*
 * Runs the login as a chain of callbacks in which each step hands the next one to the service it
 * calls. StartLogin opens the loading dialog and asks for the device id, then come the user
 * agreement, the version check and the loading of the player's profile. CheckLoadingState is the
 * end of the chain and either shows the ban popup or passes the profile to the game loader.
 * Progress goes through UpdateLoadingProgress to the dialog along the way. A failed version check
 * is dispatched as a signal and does not continue the chain.
 */
#include "startup/loading_screen_start.h"

#include <utility>

#include "app/services/funnel_signals.h"
#include "backend/requests/account_requests.h"
#include "core/logging/log_manager.h"
#include "engine/application.h"
#include "engine/ui/input/input.h"
#include "platform/support/support_service.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "startup/device_id_provider.h"
#include "startup/loading_dialogs.h"
#include "startup/user_agreement.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup.h"

namespace quintara::startup {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::The;

// Only a BackendException with HTTP status 400 counts as a refused version. Every other failure,
// including one of another exception type, for which the cast gives null, is logged as an error
// and passed on unchanged.
static void OnVersionCheckFailed(const std::exception& failure) {
    auto& failed = GetSignal<backend::BackendRequestFailedSignal>();
    const std::string path(backend::routes.version.path);
    const auto* const refusal = dynamic_cast<const backend::BackendException*>(&failure);
    if (!refusal || refusal->httpStatusCode != 400) {
        core::Logger<LoadingScreenStart>().LogError("Version check failed: {0}", failure.what());
        return failed.Dispatch(path, failure);
    }
    core::Logger<LoadingScreenStart>().LogInfo("Version {0} is invalid.", The<engine::Application>().Version());
    // The failure is const, so a copy carries the changed code. It keeps the other fields of the
    // refusal, and listeners can recognise an outdated version by NeedToUpdate.
    backend::BackendException outdated = *refusal;
    outdated.httpErrorCode = backend::EHttpErrorCode::NeedToUpdate;
    failed.Dispatch(path, outdated);
}

static void ShowBannedPopup() {
    const auto popup = std::make_shared<ui::PopUpDialogContext>("LoadingScreenStart-Banned");
    popup->headerText = ui::LocalizedText("label_header_bannedPopUp");
    popup->messageText = ui::LocalizedText("label_message_bannedPopUp");
    popup->closeAutomatically = popup->allowBackButton = false;  // a banned player cannot continue
    popup->AddButton(ui::LocalizedText("label_contact_options"),
                     [] { GetService<platform::SupportService>()->ShowRequestList(); });
    ui::OpenDialog(popup);
}

void LoadingScreenStart::Describe(engine::Description<LoadingScreenStart>& d) {
    d.Base<Component>().Fields<&LoadingScreenStart::dialogController, &LoadingScreenStart::gameLoader>();
}

void LoadingScreenStart::OnCreated() {
    // Read before ShowUserConsent asks for the agreement. The stored value keeps the later steps
    // reporting funnel signals for a new user even after the agreement has been accepted in this
    // same start.
    isNewUser = !UserAgreementController::IsAccepted();
    if (isNewUser) app::DispatchFunnelStepSoon<app::LoadingScreenStartAwakeSignal>();
    The<engine::Input>().SetMultiTouch(false);
}

engine::Routine LoadingScreenStart::StartLogin() {
    co_await engine::NextFrame();  // by then the dialog controller has started
    core::Logger<LoadingScreenStart>().LogDebug("Starting login.");
    ui::OpenDialog(std::make_shared<SceneLoadingDialogContext>());
    // The dialog has to be opened first, since this looks up the instance that the following steps
    // use.
    loadingDialog = dialogController->GetDialog<SceneLoadingDialog>(false);
    loadingDialog->ShowLoadingIndicator(false);
    ReportProgress(0, true);
    // Set before the next report, which therefore sends 1 and not 0. It also means that
    // CheckLoadingState will wait for nothing but the profile.
    shaderLoadingFinished = true;  // there are no shaders to wait for
    UpdateLoadingProgress(0);
    DeviceIdProvider::Provide(Bind<&LoadingScreenStart::ShowUserConsent>(this), 5);
}

void LoadingScreenStart::ShowUserConsent() {
    UpdateLoadingProgress(5);
    UserAgreementController::RequestAgreement(Bind<&LoadingScreenStart::CheckVersion>(this));
}

void LoadingScreenStart::CheckVersion() {
    loadingDialog->ShowLoadingIndicator(true);
    UpdateLoadingProgress(10);
    if (isNewUser) app::DispatchFunnelStepSoon<app::FirstVersionCheckRequestedSignal>();
    // The request gets no failure handler of its own, because OnVersionCheckFailed reports the
    // failure after it has told a refused version from other errors.
    backend::CheckVersionRequest::SendRequest(false, backend::EFailureHandler::None)
        .Done(Bind<&LoadingScreenStart::OnVersionAccepted>(this), Bind<&OnVersionCheckFailed>());
}

void LoadingScreenStart::OnVersionAccepted() {
    core::Logger<LoadingScreenStart>().LogInfo("Version {0} is valid.", The<engine::Application>().Version());
    // From here on, code outside this class can move the progress by signal. These reports are not
    // instant, so a low one cannot set the bar back.
    GetSignal<player::UpdateLoadingProgressSignal>().AddListener(
        Bind<&LoadingScreenStart::UpdateLoadingProgress>(this));
    UpdateLoadingProgress(15);
    if (isNewUser) GetSignal<app::VersionCheckCompletedSignal>().Dispatch();
    // Only now, because a login that a reload has interrupted may still end before this one begins.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&LoadingScreenStart::OnPlayerProfileLoaded>(this));
    // Dispatched after the listener is in place. If the profile were delivered during this call, a
    // listener added later would miss it and the start-up would stay on the loading screen.
    GetSignal<player::LoadLocalPlayerDataSignal>().Dispatch();
}

void LoadingScreenStart::OnPlayerProfileLoaded(const player::User& user) {
    UpdateLoadingProgress(49);
    core::Logger<LoadingScreenStart>().LogDebug("Player profile loaded.");
    // Stores a pointer and no copy, so the user must stay alive until CheckLoadingState takes it.
    // As StartLogin has already set the shader flag, that happens within this call.
    loadedProfile = &user;
    CheckLoadingState();
}

void LoadingScreenStart::OnShadersLoaded() {
    core::Logger<LoadingScreenStart>().LogDebug("Shader Variant Collection loaded.");
    shaderLoadingFinished = true;
    CheckLoadingState();
}

// Both the profile and the shaders lead here, and whichever comes last passes the check.
void LoadingScreenStart::CheckLoadingState() {
    if (!shaderLoadingFinished || !loadedProfile) return;
    // Taking the pointer out makes the step run once per profile: if OnShadersLoaded comes
    // afterwards, it finds null and returns, so the game is not started twice.
    const player::User& user = *std::exchange(loadedProfile, nullptr);
    if (user.account.status == player::EAccountStatus::BANNED) {
        core::Logger<LoadingScreenStart>().LogInfo("Player is banned!");
        return ShowBannedPopup();
    }
    loadingDialog->ShowLoadingIndicator(false);
    gameLoader->StartLoading(user, *this);
}

// The loaded shaders count as one percent.
void LoadingScreenStart::UpdateLoadingProgress(int progress) {
    // With the shaders done, the 49 of the loaded profile is reported as 50, the same value that
    // GetPreSceneLoadingProgress returns.
    ReportProgress(progress + (shaderLoadingFinished ? 1 : 0), false);
}

void LoadingScreenStart::ReportProgress(int progress, bool instant) {
    // Reports that come before StartLogin has found the dialog are dropped.
    if (loadingDialog) loadingDialog->SetLoadingProgress(progress, instant);
}

}
