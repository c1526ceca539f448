#pragma once

#include <optional>
#include <string>

#include "meta/profile/show_player_profile.h"
#include "player/player_profile.h"
#include "ui/dialogs/adialog.h"
#include "ui/tabs/tab_bar.h"

namespace quintara::meta {

class AchievementsTabPanel;
class PlayerProfileDialog;
class PlayerProfileOverviewTabPanel;
class ReplayTabPanel;

// Also the dialog's saved state. After a replay the dialog reopens with it, without another request to the backend.
struct PlayerProfileDialogContext : ui::DialogContext<PlayerProfileDialog> {
    PlayerProfileDialogContext(player::PublicPlayerProfile profile, EPlayerProfileTabs tab)
        : profile(std::move(profile)),
          tab(tab) {}

    player::PublicPlayerProfile profile;
    EPlayerProfileTabs tab;
    std::optional<player::EPlayerStatTypes> achievementsState;  // the statistic to scroll to
    std::string replaysState;                                   // the id of the match to scroll to
};

// The profile of a player: overview, achievements and recent matches. ShowPlayerProfileSignal opens it. Without a
// context it shows the local player.
class PlayerProfileDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<PlayerProfileDialog>& d);

    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBecomeForeground() override;
    void OnBecomeBackground() override { tabView->SetFocus(false); }

private:
    void OnTabSelected(int index);

    engine::Ref<PlayerProfileOverviewTabPanel> profileTab;
    engine::Ref<AchievementsTabPanel> achievementsTab;
    engine::Ref<ReplayTabPanel> replaysTab;
    engine::Ref<ui::TabView> tabView;
    engine::Ref<ui::TabBar> tabBar;
    engine::Ref<ui::LocalizedTextComponent> headerText;

    std::optional<ui::TabBarController> tabController;
    player::PublicPlayerProfile profile;
};

}
