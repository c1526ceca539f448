/*
 * Runs a dialog with two tabs, the player's profile and the settings. InitializeView builds the
 * tab controller, which the context, a recovered state and later tab changes rely on. Opening and
 * closing are mirror images: they switch the online status, the event pass listener and the
 * visibility of the tabs. The profile is refreshed on several occasions, since its data can change
 * while the dialog is open or covered by another.
 */
#include "meta/settings/player_settings_dialog.h"

#include "app/services/game_options_service.h"
#include "meta/events/event_pass_service.h"
#include "meta/profile/profile_tab_panels.h"
#include "meta/settings/game_settings_tab_panel.h"
#include "meta/widgets/buttons.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/player_status.h"
#include "ui/dialogs/popup.h"

namespace quintara::cheats {
// The declaration is enough here, because the dialog is opened by its type alone.
class CheatDialog;
}

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

#ifdef QUINTARA_IS_FOR_PLAYERS
constexpr const char* clientType = "LIVE";
#else
constexpr const char* clientType = "DEBUG LIVE";
#endif

void PlayerSettingsDialog::Describe(engine::Description<PlayerSettingsDialog>& d) {
    using D = PlayerSettingsDialog;
    d.Base<ADialog>()
        .Fields<&D::headerTxt, &D::versionTxt, &D::cheatButton, &D::profileTab, &D::settingsTab>()
        .Fields<&D::tabView, &D::tabBar>();
}

void PlayerSettingsDialog::InitializeView() {
    if (player::LocalUser().account.accountLevel == player::EAccountLevels::DEFAULT) {
        // For default accounts the button's object is destroyed, so cheatButton must not be used
        // outside the other branch.
        engine::Destroy(&cheatButton->Object());
    } else {
        cheatButton->SetLabel(ui::FixedLocalizedText("Cheats"));
        cheatButton->AddListener(Bind<&PlayerSettingsDialog::OnCheatsClicked>(this));
    }
    // Without game data the label keeps its text. With version 2.5.0 and build 317, a build for
    // players shows "LIVE 2.5.0 #317".
    if (const app::GameDataDefinition* const game = player::Database().gameData) {
        versionTxt->SetText(
            ui::FixedLocalizedText(engine::Format("{0} {1} #{2}", clientType, game->gameVersion, game->buildNumber)));
    }

    // The controller needs the view and the bar, so it is created here and the optional is empty
    // before. SetFocusedTab must not be called earlier.
    tabController.emplace(*tabView, *tabBar);
    tabView->OnTabChanged.Add(Bind<&PlayerSettingsDialog::OnTabChanged>(this));
    // The order must match EPlayerSettingTabs, whose values are cast to tab indexes: Profile is 0
    // and Settings is 1. Swapping these two calls would open the wrong tab and show the wrong
    // title.
    tabController->AddTab(*profileTab);
    tabController->AddTab(*settingsTab);
}

void PlayerSettingsDialog::OnContextChanged() {
    const auto* const shown = GetContext<PlayerSettingsDialogContext>();
    if (shown) tabController->SetFocusedTab(static_cast<int>(shown->tab));
}

void PlayerSettingsDialog::RecoverState(const std::any& state) {
    // The pointer form of any_cast gives null for an empty state or another type instead of
    // throwing, and then the focus stays as it is.
    if (const int* const tab = std::any_cast<int>(&state)) tabController->SetFocusedTab(*tab);
}

void PlayerSettingsDialog::OnOpen() {
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::PlayerProfilePlayerStatus::OwnProfile());
    // OnClose removes this listener with the same binding. The two must stay in step, or a closed
    // dialog would go on refreshing the profile.
    GetSignal<EventPassChangedSignal>().AddListener(Bind<&PlayerSettingsDialog::OnEventPassChanged>(this));
    tabView->SetVisible(true);
    profileTab->UpdateUser();
    settingsTab->Scroller().ScrollToTop({});
}

void PlayerSettingsDialog::OnClose() {
    tabView->SetVisible(false);
    profileTab->Clear();
    // The status goes back to the menu, whatever it was before the dialog opened.
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::MenuPlayerStatus::Instance());
    GetSignal<EventPassChangedSignal>().RemoveListener(Bind<&PlayerSettingsDialog::OnEventPassChanged>(this));
}

// The player may have left his clan in a dialog that he opened from here.
void PlayerSettingsDialog::OnBecomeForeground() {
    profileTab->UpdateUser();
    settingsTab->OnBecomeForeground();
}
void PlayerSettingsDialog::OnEventPassChanged(bool) { profileTab->UpdateUser(); }

void PlayerSettingsDialog::OnTabChanged(int index) {
    const bool isProfile = index == static_cast<int>(EPlayerSettingTabs::Profile);
    // The tab becomes visible before it is selected, when its neighbour is shown. So it must be updated here to show a
    // new name.
    if (isProfile && IsOpen()) profileTab->UpdateUser();
    headerTxt->SetKey(isProfile ? profileTab->TitleKey() : settingsTab->TitleKey());
}

void PlayerSettingsDialog::OnCheatsClicked() {
    const auto openCheats = [] { ui::OpenDialog<cheats::CheatDialog>(); };
    // The option counts as true until it has been stored, so the warning comes first by default.
    // Once it is false, the cheats open directly.
    if (!GetService<app::GameOptionsService>()->GetOption("showCheatWarning", true)) return openCheats();

    const auto popup = std::make_shared<ui::PopUpDialogContext>("PlayerSettingsDialog-CheatsWarning");
    popup->headerText = ui::FixedLocalizedText("Live Environment");
    popup->messageText = ui::FixedLocalizedText("You are currently in the live environment. Please keep this in mind.");
    popup->showOnceCallback = [] { GetService<app::GameOptionsService>()->SetOption("showCheatWarning", false); };
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, openCheats);
    ui::OpenDialog(popup);
}

}
