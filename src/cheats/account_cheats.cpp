/*
 * Builds the cheats that reset or switch the account, set the logging options and play an ad. Each
 * function returns a name and a lambda, and none of the work starts until that lambda is called.
 * The import is the long one: UserImport passes from the entered id to a login request, then to
 * the logouts, and only then to saving the id and quitting. Its object is kept alive by the
 * callbacks that hold it. The two logging cheats open a popup whose buttons send the choice to the
 * server and also apply it on the device.
 */
#include "cheats/account_cheats.h"

#include "app/services/game_options_service.h"
#include "app/services/input_service.h"
#include "app/services/papertrail_logger.h"
#include "backend/activity_indicator_service.h"
#include "backend/requests/account_requests.h"
#include "cheats/cheat_kinds.h"
#include "core/logging/log_manager.h"
#include "engine/application.h"
#include "engine/preferences.h"
#include "engine/random.h"
#include "meta/shop/ads/ad_presenter.h"
#include "platform/game_services_plugin.h"
#include "player/account_signals.h"
#include "social/friends/facebook_service.h"
#include "startup/log_settings.h"
#include "ui/dialogs/popup.h"
#include "ui/localization/localization_service.h"

namespace quintara::cheats {

using core::EBrendixLogType;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Deletes all preferences, not just those of the account. Save comes before Quit so that the
// deletion is stored when the application ends.
Cheat ResetAccountCheat() {
    return {"Reset account", [] {
                engine::The<engine::Preferences>().DeleteAll();
                engine::The<engine::Preferences>().Save();
                engine::The<engine::Application>().Quit();
            }};
}

// A popup that can't be closed without an answer.
static std::shared_ptr<ui::PopUpDialogContext> FirmPopup(std::string debugName, std::string header,
                                                         std::string message) {
    auto popup = CheatPopup(std::move(debugName), std::move(header), std::move(message));
    popup->allowBackButton = false;
    return popup;
}

namespace {

// Each step starts when the previous one has finished. The import continues even if the menu is closed.
struct UserImport : std::enable_shared_from_this<UserImport>, engine::Living {
    // Ignores a cancelled or empty input, so the later steps can rely on playerId not being empty.
    void OnTextEntered(bool isConfirmed, const std::string& text) {
        if (!isConfirmed || text.empty()) return;
        playerId = text;
        // The server decides whether this device may use the account. If it refuses, nothing has changed yet.
        const std::string& language = GetService<ui::LocalizationService>()->GetCurrentLanguage()->backendCode;
        // The callback holds its own shared_ptr, which keeps this object until the answer arrives.
        // This works only because UserImportCheat creates the object with make_shared.
        const auto self = shared_from_this();
        const auto onAnswer = [self](const backend::BackendLoginResponse& answer) {
            // A successful answer isn't enough, so the ids are compared: with "A7" entered and
            // user "B2" in the answer, the import stops here and the new id isn't saved.
            answer.user.id == self->playerId ? self->LogOut() : ShowFailure("There is no such user.");
        };
        const auto onRefused = [](const std::exception&) { ShowFailure("This device may not play as that user."); };
        backend::LoginUserBackendRequest::SendRequest(playerId, language, true, backend::EFailureHandler::None)
            .Done(onAnswer, onRefused);
    }

    // Leaves Facebook first and the game services second, as the latter answer later through a
    // promise. Success is shown at once if the game services weren't logged in, and otherwise from
    // onLoggedOut.
    void LogOut() {
        const auto network = GetService<social::FacebookService>();
        // Each flag is read before its logout, since ShowSuccess names the services that were
        // left.
        fbLoggedIn = network->IsLoggedIn();
        if (fbLoggedIn) network->Logout();

        const auto services = GetService<platform::IGameServices>();
        gcLoggedIn = services->IsLoggedIn();
        if (!gcLoggedIn) return ShowSuccess();
        const auto self = shared_from_this();
        // Both outcomes must stop the indicator with the same object that started it; self keeps
        // that object alive meanwhile.
        GetService<backend::ActivityIndicatorService>()->StartIndicator(*this);
        const auto onLoggedOut = [self] {
            GetService<backend::ActivityIndicatorService>()->StopIndicator(*self);
            self->ShowSuccess();
        };
        // The player id isn't saved after a failure here, and the application keeps running.
        const auto onFailed = [self](const std::exception& failure) {
            GetService<backend::ActivityIndicatorService>()->StopIndicator(*self);
            ShowFailure(std::string("Failed to log out of GC/GPG:\n") + failure.what());
        };
        services->LogoutOfGameServices().Done(onLoggedOut, onFailed);
    }

    static void ShowFailure(const std::string& error) {
        const auto popup = FirmPopup("UserImportCheat", "Error!", error);
        popup->AddButton(ui::DefaultPopUpButtonLabels::Ok);
        ui::OpenDialog(popup);
    }

    // Reached only after the logouts. The id is saved before the popup opens, and its one button
    // quits.
    void ShowSuccess() {
        GetSignal<player::SavePlayerIdSignal>().Dispatch({playerId});
        std::string message = "User ID is now set to:\n'" + playerId + "'.";
        if (fbLoggedIn || gcLoggedIn) {
            message += "\nAs precaution, you were logged out of ";
            // At least one flag is set here, so without gcLoggedIn it was Facebook. With
            // gcLoggedIn, fbLoggedIn decides between both names and GC/GPG alone.
            message += !gcLoggedIn ? "Facebook." : fbLoggedIn ? "Facebook and GC/GPG." : "GC/GPG.";
        }
        message +=
            "\n\nThe application will now quit.\n"
            "<color=#FF5A5A>Note: You must not connect to FB or GC/GPG with the user loaded!</color>";
        const auto popup = FirmPopup("USerImportCheat", "Success!", message);
        popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, [] { engine::The<engine::Application>().Quit(); });
        ui::OpenDialog(popup);
    }

    std::string playerId;
    bool fbLoggedIn = false, gcLoggedIn = false;
};

}

Cheat UserImportCheat() {
    return {"Import User", [] {
                const auto import = std::make_shared<UserImport>();
                GetService<app::InputService>()->GetKeyboardInput(
                    [import](bool isConfirmed, const std::string& text) { import->OnTextEntered(isConfirmed, text); });
            }};
}

Cheat SetLogLevelCheat() {
    return {"Set Log Level", [] {
                // Falls back to -1 when no level is stored.
                const auto current =
                    static_cast<EBrendixLogType>(GetService<app::GameOptionsService>()->GetOption("userLogLevel", -1));
                const auto popup = FirmPopup("SetLogLevelCheat", "Set Log Level",
                                             "Please select the desired log level severity.\nNote that this influences "
                                             "the in-game console logging as well and is stored in both player-prefs "
                                             "and user.\n\nDefault = none\nCurrent = " +
                                                 engine::EnumName(current));
                using enum EBrendixLogType;
                // The button's lambda copies level, because the loop variable is gone when the
                // button is pressed.
                for (const EBrendixLogType level : {Exception, Error, Warning, Info, Debug}) {
                    popup->AddButton(ui::FixedLocalizedText(engine::EnumName(level)), [level] {
                        // The level is applied on the device without waiting for the server's
                        // answer, so it changes even if the request fails later.
                        SendCheatRequest("setLogLevel", {static_cast<int>(level)});
                        startup::SetUserLogLevel(level);
                    });
                }
                ui::OpenDialog(popup);
            }};
}

Cheat SetPapertrailEnabledCheat() {
    return {"Set Papertrail Enabled", [] {
                const bool isEnabled = GetService<app::GameOptionsService>()->GetOption("papertrailLogEnabled", false);
                const auto popup = FirmPopup(
                    "SetPapertrailEnabledCheat", "Set Papertrail Enabled",
                    std::string("Please select if papertrail logging should be enabled.\nNote that this is influenced "
                                "by in-game console logging as well and is stored in both player-prefs and user.\n\n"
                                "Default = none\nCurrent = ") +
                        (isEnabled ? "True" : "False"));
                for (const bool choice : {true, false}) {
                    popup->AddButton(ui::FixedLocalizedText(choice ? "Enable" : "Disable"), [choice] {
                        // The choice goes to three places: the server, the stored option that the
                        // next popup reads, and the running logger.
                        SendCheatRequest("setPapertrailEnabled", {choice});
                        GetService<app::GameOptionsService>()->SetOption("papertrailLogEnabled", choice);
                        app::PapertrailLogger::Instance().SetIsEnabled(choice);
                    });
                }
                ui::OpenDialog(popup);
            }};
}

Cheat PlayAdCheat() {
    return {"Play AD", [] {
                // Being static, log can be used in the callbacks below without a capture.
                static constexpr auto log = []() -> auto& { return core::Logger<"PlayAdCheat">(); };
                const auto placement = static_cast<meta::AdPlacementId>(engine::The<engine::Random>().Int(0, 3));
                log().LogInfo("Playing ad: {0}", placement);
                const auto ad = std::make_shared<meta::AdPresenter>(placement);
                ad->animatedHide = true;
                ad->OnPlaybackFinished.Add([](meta::EAdResults result) {
                    log().LogInfo("Presentation finished: " + engine::EnumName(result));
                });
                ad->OnDone.Add([] { log().LogInfo("Done!"); });
                ad->StartPresentation();
                ad->RequestHide();
            }};
}

}
