/*
 * Declares the dialog that holds the profile tab and the settings tab, and the context that picks
 * the tab to start with. The index of the focused tab is also the state that the dialog saves and
 * restores.
 */
#pragma once

#include <optional>

#include "ui/dialogs/adialog.h"
#include "ui/tabs/tab_bar.h"

namespace quintara::meta {

class GameSettingsTabPanel;
class LabelButton;
class LocalProfileOverviewTabPanel;
class PlayerSettingsDialog;

// The values serve as tab indexes, so a new tab must be added at the same position here and in
// InitializeView.
enum class EPlayerSettingTabs { Profile, Settings };

struct PlayerSettingsDialogContext : ui::DialogContext<PlayerSettingsDialog> {
    explicit PlayerSettingsDialogContext(EPlayerSettingTabs tab) : tab(tab) {}

    EPlayerSettingTabs tab;
};

// Shows the local player's own profile and the settings.
class PlayerSettingsDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<PlayerSettingsDialog>& d);

    // RecoverState accepts nothing but an int, so the type stored here must stay the same.
    std::any SerializeState() override { return tabView->FocusedTabIndex(); }
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBecomeForeground() override;

private:
    void OnCheatsClicked();
    void OnEventPassChanged(bool);
    void OnTabChanged(int index);

    engine::Ref<ui::LocalizedTextComponent> headerTxt, versionTxt;
    engine::Ref<LabelButton> cheatButton;
    engine::Ref<LocalProfileOverviewTabPanel> profileTab;
    engine::Ref<GameSettingsTabPanel> settingsTab;
    engine::Ref<ui::TabView> tabView;
    engine::Ref<ui::TabBar> tabBar;
    // Empty until InitializeView has run, since the controller is built from tabView and tabBar.
    std::optional<ui::TabBarController> tabController;
};

}
