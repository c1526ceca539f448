/*
 * Runs the settings tab: player name, language, frame rate, vibration, logins, support and legal
 * pages. Buttons open dialogs or call services, and the toggles dispatch signals. Changes of name,
 * language and support requests come back as signals, which the panel hears while it is visible;
 * what it missed in between is read again when it becomes visible or returns to the foreground.
 * Logins are asynchronous and end in a toast, and a successful one also refreshes the button
 * labels.
 */
#include "meta/settings/game_settings_tab_panel.h"

#include "account/account_helper.h"
#include "app/context/application_signals.h"
#include "app/services/game_options_service.h"
#include "backend/activity_indicator_service.h"
#include "meta/settings/language_selection_dialog.h"
#include "meta/settings/legal_pages.h"
#include "meta/settings/set_player_name_dialog.h"
#include "meta/widgets/buttons.h"
#include "platform/game_services_plugin.h"
#include "platform/support/support_service.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "social/friends/facebook_service.h"
#include "ui/dialogs/popup.h"
#include "ui/dialogs/toast.h"
#include "ui/localization/localization_service.h"
#include "ui/vibration/vibration_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

namespace {

// What differs between the login actions, so that ReportOutcome can serve them all.
struct LoginChange {
    const char* providerKey;
    const char* toastKey;  // failures use this key with the suffix "_error"
    const char* warning;
};

constexpr LoginChange facebookSignIn{"label_facebook", "label_options_toast_signin", "Failed to login of Facebook."};
constexpr LoginChange gameServicesSignIn{"label_gameService_android", "label_options_toast_signin",
                                         "Failed to login into Game Services."};
constexpr LoginChange gameServicesSignOut{"label_gameService_android", "label_options_toast_signout",
                                          "Failed to logout of Game Services."};

// Shows a toast with the result of a sign-in or sign-out, and calls `onSuccess` after a success.
void ReportOutcome(const engine::Promise<>& outcome, const LoginChange& change, engine::Callback<> onSuccess) {
    // Holds a copy of the change, because it runs when the promise settles, after this function
    // has returned. A failed sign-in gives "label_options_toast_signin" + "_error", with the
    // provider's name as the argument of the text.
    const auto toast = [change](const char* suffix) {
        GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(
            ui::LocalizedText(std::string(change.toastKey) + suffix, ui::LocalizedText(change.providerKey))));
    };
    outcome.Done(
        [=] {
            toast("");
            onSuccess();
        },
        [=](const std::exception& failure) {
            core::Logger<GameSettingsTabPanel>().LogWarning("{0} {1}", change.warning, failure.what());
            toast("_error");
        });
}

// Blocks the screen until the promise is settled. It uses its own anchor, because the panel may be destroyed before
// that.
engine::Promise<> WithIndicator(const engine::Promise<>& outcome) {
    const auto anchor = std::make_shared<engine::Living>();
    GetService<backend::ActivityIndicatorService>()->StartIndicator(*anchor);
    // The indicator has to be stopped with the anchor it was started with. The captured pointer
    // keeps that anchor alive until then.
    const auto stop = [anchor] { GetService<backend::ActivityIndicatorService>()->StopIndicator(*anchor); };
    // Attached to both outcomes, as a failed login must not leave the screen blocked.
    return outcome.Then(stop).Catch([stop](const std::exception&) { stop(); });
}

// Drops the depth, as the dialogs take a point in two dimensions.
engine::Vector2 PointOf(const engine::Transform& anchor) { return {anchor.Position().x, anchor.Position().y}; }

}

void GameSettingsTabPanel::Describe(engine::Description<GameSettingsTabPanel>& d) {
    using D = GameSettingsTabPanel;
    d.Base<LocalizedTabPanel>()
        .Fields<&D::setPlayerNameButton, &D::setLanguageButton, &D::currentNameLabel, &D::currentLanguage>()
        .Fields<&D::accountHintTxt, &D::renamePivot, &D::languagePivot, &D::highFrameRateToggle>()
        .Fields<&D::vibrationAllowedToggle, &D::facebookLoginButton, &D::gameServicesLoginButton>()
        .Fields<&D::facebookLoginLoca, &D::facebookLogoutLoca, &D::gameServicesLoginLoca, &D::gameServicesLogoutLoca>()
        .Fields<&D::supportButton, &D::privacyPolicyButton, &D::termsOfServiceButton, &D::supportNotificationBadge>()
        .Fields<&D::scroller>();
}

// Sets up what lasts as long as the widget: button listeners and fixed labels. Signals from
// outside are left to OnBecomeVisible, which can run many times.
void GameSettingsTabPanel::InitializeWidget() {
    using D = GameSettingsTabPanel;
    setPlayerNameButton->AddListener(Bind<&D::OnSetPlayerNameClicked>(this));
    setLanguageButton->AddListener(Bind<&D::OnSetLanguageClicked>(this));
    // The toggles just announce the new value and don't store it here.
    highFrameRateToggle->OnChanged.Add([](bool isOn) { GetSignal<app::ChangeQualitySignal>().Dispatch(isOn); });
    vibrationAllowedToggle->OnChanged.Add([](bool isOn) { GetSignal<ui::ChangeVibrationSignal>().Dispatch(isOn); });

    facebookLoginButton->AddListener(Bind<&D::ToggleFacebookLogin>(this));
    gameServicesLoginButton->AddListener(Bind<&D::ToggleGameServiceLogin>(this));
    accountHintTxt->SetKey("label_options_progresssave_googleplay");

    supportButton->SetLabel(ui::LocalizedText("label_contact_options"));
    supportButton->AddListener([] { GetService<platform::SupportService>()->ShowHelpCenter(); });
    privacyPolicyButton->SetLabel(ui::LocalizedText("label_open_options"));
    privacyPolicyButton->AddListener(Bind<&ShowPrivacyPolicy>());
    termsOfServiceButton->SetLabel(ui::LocalizedText("label_open_options"));
    termsOfServiceButton->AddListener(Bind<&ShowTermsOfService>());
    // Fills in the name, the language and the login labels for the first time.
    OnBecomeForeground();
}

void GameSettingsTabPanel::OnBecomeVisible() {
    using D = GameSettingsTabPanel;
    // Each listener added here needs its counterpart in OnBecomeInvisible, or a hidden panel would
    // still be called and the next showing would add it again.
    GetSignal<ui::LanguageChangedSignal>().AddListener(Bind<&D::UpdateSelectedLanguage>(this));
    GetSignal<player::PlayerNameUpdatedSignal>().AddListener(Bind<&D::UpdatePlayerName>(this));
    GetSignal<platform::SupportRequestUpdateSignal>().AddListener(Bind<&D::UpdateSupportBadge>(this));
    const auto options = GetService<app::GameOptionsService>();
    // Without a stored choice, the high frame rate is off and vibration is on.
    highFrameRateToggle->SetState(options->GetOption("qualityLevel", false));
    vibrationAllowedToggle->SetState(options->GetOption("vibration", true));
    UpdateLoginButtons();
    UpdateSupportBadge();
}

// Binds the same methods to the same object as OnBecomeVisible, which is how the signals find the
// listeners to remove.
void GameSettingsTabPanel::OnBecomeInvisible() {
    using D = GameSettingsTabPanel;
    GetSignal<ui::LanguageChangedSignal>().RemoveListener(Bind<&D::UpdateSelectedLanguage>(this));
    GetSignal<player::PlayerNameUpdatedSignal>().RemoveListener(Bind<&D::UpdatePlayerName>(this));
    GetSignal<platform::SupportRequestUpdateSignal>().RemoveListener(Bind<&D::UpdateSupportBadge>(this));
}

// Reads the current values instead of relying on signals, since those may have been dispatched
// while the panel wasn't listening.
void GameSettingsTabPanel::OnBecomeForeground() {
    currentNameLabel->SetText(ui::PlayerText(player::LocalUser().PlayerName()));
    ShowLanguage();
    UpdateLoginButtons();
}

// The rename dialog is closed here, once the new name is announced, and not by the click that
// opened it. The label takes the name from the signal, and the other two arguments are not needed.
void GameSettingsTabPanel::UpdatePlayerName(bool, const std::string&, const std::string& newName) {
    ui::CloseDialog<SetPlayerNameDialog>();
    currentNameLabel->SetText(ui::PlayerText(newName));
}

// Works like the rename: the signal that the language has changed closes the selection dialog.
void GameSettingsTabPanel::UpdateSelectedLanguage() {
    ui::CloseDialog<LanguageSelectionDialog>();
    ShowLanguage();
}

void GameSettingsTabPanel::ShowLanguage() {
    const auto* const language = GetService<ui::LocalizationService>()->GetCurrentLanguage();
    // The name of the language is shown as it stands, not looked up as a key.
    currentLanguage->SetText(ui::FixedLocalizedText(language->languageName));
}

void GameSettingsTabPanel::UpdateSupportBadge() {
    // With a count of 0 the badge is hidden and its animation stops, and any higher count looks
    // the same.
    const bool hasUpdates = GetService<platform::SupportService>()->GetUpdateCount() > 0;
    supportNotificationBadge->SetVisible(hasUpdates);
    supportNotificationBadge->SetAnimated(hasUpdates);
}

// The label names what a tap will do, not the present state: someone who is logged in sees the
// logout text. It has to run after every change of a login, as the buttons don't follow the
// services by themselves.
void GameSettingsTabPanel::UpdateLoginButtons() {
    const bool isOnFacebook = GetService<social::FacebookService>()->IsLoggedIn();
    facebookLoginButton->SetLabel(ui::LocalizedText(isOnFacebook ? facebookLogoutLoca : facebookLoginLoca));
    const bool isSignedIn = GetService<platform::IGameServices>()->IsLoggedIn();
    gameServicesLoginButton->SetLabel(isSignedIn ? gameServicesLogoutLoca : gameServicesLoginLoca);
}

void GameSettingsTabPanel::OnSetPlayerNameClicked() {
    // Renaming takes at least one token. This only checks for it and doesn't spend it, and without
    // one a notice explains why no dialog opens.
    if (player::LocalUser().renamingTokens >= 1) {
        return ui::OpenDialog(std::make_shared<SetPlayerNameDialog::Context>(PointOf(*renamePivot)));
    }
    ui::ShowNotice("GameSettingsTabPanel-NoTokens", ui::LocalizedText("label_noRenamingToken_popUpHeader"),
                   ui::LocalizedText("label_noRenamingToken_popUpMessage"));
}

void GameSettingsTabPanel::OnSetLanguageClicked() {
    ui::OpenDialog(std::make_shared<LanguageSelectionDialogContext>(PointOf(*languagePivot)));
}

void GameSettingsTabPanel::ToggleFacebookLogin() {
    const auto facebook = GetService<social::FacebookService>();
    if (!facebook->IsLoggedIn()) {
        // The login takes time, so the labels are updated by the callback after a success. A
        // failure leaves them alone, as the state hasn't changed.
        return ReportOutcome(WithIndicator(facebook->Login()), facebookSignIn,
                             Bind<&GameSettingsTabPanel::UpdateLoginButtons>(this));
    }
    // Logging out returns no promise, so the labels can be updated at once, without indicator or
    // toast.
    facebook->Logout();
    UpdateLoginButtons();
}

void GameSettingsTabPanel::ToggleGameServiceLogin() {
    // Made once for both directions, and copied into the sign-in callback below.
    const engine::Callback<> updateButtons = Bind<&GameSettingsTabPanel::UpdateLoginButtons>(this);
    const auto services = GetService<platform::IGameServices>();
    if (services->IsLoggedIn()) {
        return ReportOutcome(WithIndicator(services->LogoutOfGameServices()), gameServicesSignOut, updateButtons);
    }
    // Signing in runs without the indicator, unlike signing out. The proof is read inside the
    // callback, so it belongs to the account that has just signed in, and the restore is offered
    // before the labels change.
    ReportOutcome(services->LoginToGameServices(true), gameServicesSignIn, [updateButtons] {
        account::AccountHelper::ShowDefaultAccountRestore({.google = GetService<platform::IGameServices>()->Proof()},
                                                          true);
        updateButtons();
    });
}

}
