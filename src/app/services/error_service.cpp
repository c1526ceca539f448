/*
 * Decides how a failure reaches the player. HandleBackendError sorts it by text, type and code: a
 * few failures reload the game silently, and the others mostly end in a popup. The ShowError
 * overloads build on each other, from exception to code to buttons, and the last one opens the
 * popup. What leads to a reload usually passes through HandleOutsideMatch first, and hasReloaded,
 * cleared when a user is loaded, keeps silent reloads from repeating.
 */
#include "app/services/error_service.h"

#include <string_view>

#include "app/context/application_signals.h"
#include "app/context/vellmora_game_context.h"
#include "app/services/url_constants.h"
#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "platform/firebase_controller.h"
#include "player/game_state.h"
#include "sdk/store.h"

namespace quintara::app {

using backend::EBackendErrorCode;
using backend::EHttpErrorCode;
using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;
using engine::Application;
using engine::The;
using ui::LocalizedText;
namespace Labels = ui::DefaultPopUpButtonLabels;

namespace {

// HandleFailure takes the code of the matching row. Its special cases return earlier and so have
// no row; a kind without either is shown as UnknownBackendError. `isReported` logs the failure as
// an exception instead of a warning.
constexpr struct {
    EHttpErrorCode kind;
    GameErrorCode code;
    bool isReported = false;
} failures[] = {
    {EHttpErrorCode::Error, ErrorCodes::BackendError, true},
    {EHttpErrorCode::MultipleDevices, ErrorCodes::MultipleDevices},
    {EHttpErrorCode::ServerNotReachable, ErrorCodes::ServerNotReachable},
    {EHttpErrorCode::NoNetworkConnection, ErrorCodes::NoConnection},
    {EHttpErrorCode::OutOfSync, ErrorCodes::OutOfSync},
    {EHttpErrorCode::TimeOut, ErrorCodes::BackendTimeout},
    {EHttpErrorCode::NotYetReady, ErrorCodes::NotYetReady},
    {EHttpErrorCode::NotFound, ErrorCodes::NotFound},
    {EHttpErrorCode::Forbidden, ErrorCodes::Forbidden},
};

void Reload() { GetSignal<ReloadGameSignal>().Dispatch(); }
void Quit() { The<Application>().Quit(); }

// Whoever reloads the game during a match has lost it, so the reload waits for the menu.
void HandleOutsideMatch(engine::Callback<> handleFailure) {
    // Calls the handler at once when there is no match; otherwise the signal hands it on to be
    // called later.
    if (!core::GlobalContext::GetService<backend::NetworkService>()->IsInMatch()) return handleFailure();
    GetSignal<FailureInMatchSignal>().Dispatch(std::move(handleFailure));
}

std::shared_ptr<ui::PopUpDialogContext> MakePopup(const std::string& reason, const char* header, const char* message) {
    // Gives names such as "ErrorService-Error-256".
    const auto popup = std::make_shared<ui::PopUpDialogContext>("ErrorService-" + reason);
    popup->headerText = LocalizedText(header);
    popup->messageText = LocalizedText(message);
    return popup;
}

void Open(std::shared_ptr<ui::PopUpDialogContext> popup) {
    GetSignal<ui::OpenDialogSignal>().Dispatch<ui::PopupDialog>(std::move(popup));
}

// Only testers have a log level that is more detailed than the default.
bool IsTester() {
    // Errors can come before a game state is bound; then nobody counts as a tester.
    if (!core::GlobalContext::Models().HasBinding<player::IGameState>()) return false;
    return GetModel<player::IGameState>()->User()->logLevel < core::LogManager::DefaultLogLevel;
}

void ReportBug(int code) {
    // Set first, so that the report made by the next line can carry it.
    platform::FirebaseController::SetValue("type", "UserReport");
    core::Logger<ErrorService>().LogException("CustomUserException", "Code: {0}", code);
    const auto popup =
        MakePopup("CustomException-" + std::to_string(code), "label_bugreport_header", "label_bugreport_description");
    popup->closeAutomatically = false;
    popup->AddButton(Labels::Quit, engine::Bind<&Quit>());
    Open(popup);
}

}

ErrorService::ErrorService() {
    // A loaded user shows that the login worked, so the next failure may reload silently again.
    GetSignal<player::UserLoadedSignal>().AddListener(
        engine::Bind(this, [this](const player::User&) { hasReloaded = false; }));
}

void ErrorService::HandleBackendError(const std::exception& exception, bool needsReload) {
    const std::string_view message = exception.what();
    // These two are known by their text alone, whatever their type, so they must be sorted out
    // before the casts below. One matches by its beginning, the other must be equal.
    const bool isOverflow = message.starts_with("Arithmetic operation");
    if (isOverflow || message == "Write failure") {
        core::Logger<ErrorService>().LogWarning(engine::ExceptionText(exception));
        return ReloadOnce(isOverflow ? ErrorCodes::Exception : ErrorCodes::NoConnection);
    }
    if (const auto* const alert = dynamic_cast<const backend::TlsFatalAlertException*>(&exception)) {
        core::Logger<ErrorService>().LogError("{0}\nAlert Description: {1}", engine::ExceptionText(exception),
                                              alert->alertDescription);
        return ReloadOnce(ErrorCodes::NoConnection);
    }
    const auto* const failure = dynamic_cast<const backend::BackendException*>(&exception);
    if (!failure) return ShowError(ErrorCodes::Exception, exception, true);
    // The server has not seen this request, so the player can go on without a reload: in the menu
    // an OK suffices, in a match a log entry. In neither state the failure is treated like the
    // others below.
    if (failure->WasNeverSent() && !needsReload) {
        const auto network = core::GlobalContext::GetService<backend::NetworkService>();
        if (network->CanSendMenuRequests()) return ShowError(ErrorCodes::NoConnection, *failure, false, false);
        // The player already plays the next match, or looks for it.
        if (network->IsInMatch()) return core::Logger<ErrorService>().LogWarning(engine::ExceptionText(exception));
    }
    if (failure->isAddressUnknown) return ShowError(ErrorCodes::InvalidIpAdress, exception);
    // Without a code from the backend itself, the HTTP code decides.
    failure->backendErrorCode == EBackendErrorCode::None ? HandleFailure(*failure) : HandleRefusal(*failure);
}

void ErrorService::HandleRefusal(const backend::BackendException& exception) {
    if (exception.backendErrorCode == EBackendErrorCode::Banned) return ShowBannedPopup();
    if (exception.backendErrorCode == EBackendErrorCode::UpdateVersion) return ShowUpdateRequiredPopup(exception);
    ShowError(ErrorCodes::BackendError, exception, true);
}

void ErrorService::HandleFailure(const backend::BackendException& exception) {
    if (exception.httpErrorCode == EHttpErrorCode::NeedToUpdate) return ShowUpdateRequiredPopup(exception);
    if (exception.httpErrorCode == EHttpErrorCode::Aborted) {
        core::Logger<ErrorService>().LogWarning("Requests Aborted, reloading Game!");
        return ReloadOnce(ErrorCodes::NoConnection);
    }
    // The exception is copied into the callback, because the popup may wait until the match is
    // over, long after this reference has ended.
    if (exception.httpErrorCode == EHttpErrorCode::UnusableData)
        return HandleOutsideMatch(engine::Bind(this, [=, this] { ShowUnusableDataPopup(exception); }));
    for (const auto& [kind, code, isReported] : failures) {
        if (kind == exception.httpErrorCode) return ShowError(code, exception, isReported);
    }
    ShowError(ErrorCodes::UnknownBackendError, exception, true);
}

// The first failure reloads the game without a popup, because that usually helps. Another one before the next login
// shows a popup, because the game could otherwise restart forever.
void ErrorService::ReloadOnce(const GameErrorCode& code) {
    HandleOutsideMatch(engine::Bind(this, [this, code] {
        // True if another request has failed at the same time.
        const bool isReloading = GetModel<GameLoadModel>()->isReloading;
        // The first failure finds false, sets hasReloaded and reloads. A second one during that
        // reload sees isReloading, so it shows no popup and leaves the flag alone. One after it,
        // still before the login, finds true and gets the popup.
        if (!isReloading && std::exchange(hasReloaded, true)) return ShowError(code, true);
        Reload();
    }));
}

void ErrorService::ShowError(const GameErrorCode& code, const std::exception& exception, bool logException,
                             bool requiresReload) {
    if (logException)
        core::Logger<ErrorService>().LogException(exception.what(), exception);
    else
        core::Logger<ErrorService>().LogWarning(engine::ExceptionText(exception));
    ShowError(code, requiresReload);
}

void ErrorService::ShowError(const GameErrorCode& code, bool requiresReload) {
    // The empty vector is spelled out: a bare {} would select the bool overload again, as false,
    // and recurse without end.
    if (!requiresReload) return ShowError(code, std::vector<ui::PopUpDialogButtonVO>());
    // Captures the code by value, since it may run only after the match.
    const engine::Callback<> show = engine::Bind(this, [this, code] {
        ShowError(code, {{Labels::Reload, engine::Bind<&Reload>()}});
    });
    // This failure ends a search for a match, so the player must learn at once why it has ended.
    code.numericValue == ErrorCodes::MultipleDevices.numericValue ? show() : HandleOutsideMatch(show);
}

void ErrorService::ShowError(const GameErrorCode& code, std::vector<ui::PopUpDialogButtonVO> buttons) {
    const int number = code.numericValue;
    core::Logger<ErrorService>().LogDebug("Showing error: {0}", number);
    const auto popup = MakePopup("Error-" + std::to_string(number), code.header, code.description);
    popup->codeText = ui::FixedLocalizedText(code.Code());
    popup->allowBackButton = false;
    popup->buttons = std::move(buttons);
    // Also guarantees that buttons[0] exists below.
    if (popup->buttons.empty()) popup->AddButton(Labels::Ok);
    // Stays open until the game reloads. The menu would otherwise open its next notice, which the reload would close.
    popup->closeAutomatically = popup->buttons[0].buttonLabelKey != Labels::Reload;
    // Added last, so it neither takes the place of OK nor becomes buttons[0], which decides about
    // closing.
    if (IsTester()) popup->AddButton(LocalizedText("label_bugreport_button"), [number] { ReportBug(number); });
    Open(popup);
}

// Opened at once, even during a match. Neither its button nor the back button closes the popup, so
// it is still there when the player returns from the store without the update.
void ErrorService::ShowUpdateRequiredPopup(const std::exception& exception) {
    core::Logger<ErrorService>().LogWarning(engine::ExceptionText(exception));
    constexpr GameErrorCode code = ErrorCodes::UpdateRequired;
    const auto popup = MakePopup("UpdateRequired", code.header, code.description);
    popup->codeText = ui::FixedLocalizedText(code.Code());
    popup->closeAutomatically = popup->allowBackButton = false;
    popup->AddButton(Labels::Update, [] { sdk::Store::ShowAppPage(UrlConstants::AndroidStore); });
    Open(popup);
}

// Only the player can repair the data. After that, the reload starts the server again.
void ErrorService::ShowUnusableDataPopup(const backend::BackendException& exception) {
    core::Logger<ErrorService>().LogWarning(engine::ExceptionText(exception));
    constexpr GameErrorCode code = ErrorCodes::UnusableData;
    const auto popup = MakePopup("UnusableData", code.header, code.description);
    // Replaces the text from MakePopup, to put the exception's own message into it.
    popup->messageText = LocalizedText(code.description, ui::PlayerText(exception.what()));
    popup->codeText = ui::FixedLocalizedText(code.Code());
    popup->allowBackButton = false;
    popup->AddButton(Labels::Quit, engine::Bind<&Quit>());
    popup->AddButton(Labels::Reload, engine::Bind<&Reload>());
    Open(popup);
}

// Leaves only the way out of the game: no reload, no back button, and no code to tell the support.
void ErrorService::ShowBannedPopup() {
    const auto popup = MakePopup("Banned", ErrorCodes::Banned.header, ErrorCodes::Banned.description);
    popup->closeAutomatically = popup->allowBackButton = false;
    popup->AddButton(Labels::Quit, engine::Bind<&Quit>());
    Open(popup);
}

}
