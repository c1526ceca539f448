#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "meta/menu/localized_tab_panel.h"
#include "player/player_profile.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

class PlayerProfileOverviewWidget;
class PlayerStatListWidget;
class ReplayListWidget;

// The first tab of PlayerSettingsDialog.
class LocalProfileOverviewTabPanel : public LocalizedTabPanel {
public:
    static void Describe(engine::Description<LocalProfileOverviewTabPanel>& d);

    void UpdateUser();
    void Clear();

protected:
    void OnBecomeVisible() override { UpdateUser(); }

private:
    engine::Ref<PlayerProfileOverviewWidget> overviewWidget;
};

// This and the next two classes are the tabs of PlayerProfileDialog.
class PlayerProfileOverviewTabPanel : public LocalizedTabPanel {
public:
    static void Describe(engine::Description<PlayerProfileOverviewTabPanel>& d);

    void SetData(const player::PublicPlayerProfile& profile);
    void UpdateClan();                              // after the player or his mate may have left the clan
    void SetFacebookName(const std::string& name);  // empty: hidden
    void Clear();

private:
    engine::Ref<PlayerProfileOverviewWidget> overviewWidget;
    engine::Ref<engine::SceneObject> facebookVisuals;
    engine::Ref<ui::LocalizedTextComponent> facebookNameTxt;
};

class AchievementsTabPanel : public LocalizedTabPanel {
public:
    static void Describe(engine::Description<AchievementsTabPanel>& d);

    void SetData(const player::PublicPlayerProfile& profile);
    void UpdateUI();
    void ScrollToTop();

    std::optional<player::EPlayerStatTypes> SerializeState() const;  // the statistic in the middle of the list
    void RecoverState(player::EPlayerStatTypes type);

protected:
    void InitializeWidget() override;

private:
    void UpdateBadge();
    void OnAchievementUpdated(player::EPlayerStatTypes, int) { UpdateBadge(); }

    engine::Ref<PlayerStatListWidget> listWidget;
    std::shared_ptr<player::PublicProfile> publicProfile;  // keeps the entries of the list alive
};

class ReplayTabPanel : public LocalizedTabPanel {
public:
    static void Describe(engine::Description<ReplayTabPanel>& d);

    void SetMatches(std::vector<std::shared_ptr<player::MatchData>> matches, const std::string& targetPlayer);
    void UpdateUI();
    void Clear();

    std::string SerializeState() const;  // the id of the match in the middle of the list
    void RecoverState(const std::string& matchId);

protected:
    void InitializeWidget() override;

private:
    engine::Ref<ReplayListWidget> replayList;
};

}
