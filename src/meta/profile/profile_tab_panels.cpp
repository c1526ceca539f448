/*
 * Connects the tabs of the profile dialogs to the widgets that draw them. Data goes down from the
 * dialog through SetData or SetMatches. The scroll position comes back as a statistic type or a
 * match id, which stays meaningful when the cells are created anew. Fill a list before calling
 * RecoverState, because that searches the current entries.
 */
#include "meta/profile/profile_tab_panels.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/profile/player_profile_overview_widget.h"
#include "meta/profile/player_stat_list_widget.h"
#include "meta/profile/replay_list_widget.h"
#include "replays/play_replay.h"
#include "ui/tabs/tab_bar.h"

namespace quintara::meta {

void LocalProfileOverviewTabPanel::Describe(engine::Description<LocalProfileOverviewTabPanel>& d) {
    d.Base<LocalizedTabPanel>().Fields<&LocalProfileOverviewTabPanel::overviewWidget>();
}

// Asks for the local profile on each call instead of keeping it. OnBecomeVisible calls this too,
// so the tab catches up with changes made while it was hidden.
void LocalProfileOverviewTabPanel::UpdateUser() { overviewWidget->SetData(LocalPlayerProfile()); }
void LocalProfileOverviewTabPanel::Clear() { overviewWidget->Clear(); }

void PlayerProfileOverviewTabPanel::Describe(engine::Description<PlayerProfileOverviewTabPanel>& d) {
    using D = PlayerProfileOverviewTabPanel;
    d.Base<LocalizedTabPanel>().Fields<&D::overviewWidget, &D::facebookVisuals, &D::facebookNameTxt>();
}

void PlayerProfileOverviewTabPanel::SetData(const player::PublicPlayerProfile& profile) {
    overviewWidget->SetData(profile);
}

void PlayerProfileOverviewTabPanel::UpdateClan() { overviewWidget->UpdateClanUI(); }

void PlayerProfileOverviewTabPanel::SetFacebookName(const std::string& name) {
    // The name is set even when it is empty and hidden, so the name of an earlier player doesn't
    // stay in the text.
    facebookVisuals->SetActive(!name.empty());
    facebookNameTxt->SetText(ui::PlayerText(name));
}

void PlayerProfileOverviewTabPanel::Clear() { overviewWidget->Clear(); }

void AchievementsTabPanel::Describe(engine::Description<AchievementsTabPanel>& d) {
    d.Base<LocalizedTabPanel>().Fields<&AchievementsTabPanel::listWidget>();
}

void AchievementsTabPanel::InitializeWidget() {
    // The handler ignores the arguments of the signal and counts again. A signal that comes before
    // the first SetData does no harm, as UpdateBadge then counts 0.
    core::GlobalContext::GetSignal<AchievementCollectedSignal>().AddListener(
        engine::Bind<&AchievementsTabPanel::OnAchievementUpdated>(this));
}

void AchievementsTabPanel::SetData(const player::PublicPlayerProfile& profile) {
    // The order matters: the list takes the new entries while the old profile is still held, and
    // only then is the old one let go. The other way round, the list could briefly point into a
    // destroyed profile.
    listWidget->SetEntries(profile.publicProfile->GetAchievements());
    publicProfile = profile.publicProfile;
    UpdateBadge();
    ScrollToTop();
}

void AchievementsTabPanel::UpdateUI() { listWidget->UpdateList(); }
void AchievementsTabPanel::ScrollToTop() { listWidget->Scroller().ScrollToTop({}); }

std::optional<player::EPlayerStatTypes> AchievementsTabPanel::SerializeState() const {
    const player::PlayerStat* const focused = listWidget->GetFocusedData();
    return focused ? std::optional(focused->Type()) : std::nullopt;
}

void AchievementsTabPanel::RecoverState(player::EPlayerStatTypes type) { listWidget->Focus(type, {}); }

void AchievementsTabPanel::UpdateBadge() {
    auto* const badge = GetTabBarButton().Object().GetBelow<ui::NotificationBadge>(true);
    if (!badge) return;
    // Rewards can be collected only in the player's own profile, so another player with 3
    // collectable achievements counts as 0 and the badge is hidden.
    const bool isOwn = publicProfile && publicProfile->isLocalPlayer;
    const int count = isOwn ? publicProfile->GetCollectableAchievementCount() : 0;
    badge->SetText(ui::LocalizedNumber(count));
    badge->SetVisible(count > 0);
    badge->SetAnimated(count > 0);
}

void ReplayTabPanel::Describe(engine::Description<ReplayTabPanel>& d) {
    d.Base<LocalizedTabPanel>().Fields<&ReplayTabPanel::replayList>();
}

void ReplayTabPanel::InitializeWidget() {
    replayList->SetReplayStateProvider(replays::SimpleReplayStateProvider::Show());
    // The callback captures nothing of the panel. Each tap builds its own context, filled from the
    // cell alone.
    replayList->SetClickCallback([](const ReplayCellData& cell) {
        const auto details = std::make_shared<replays::ReplayDetailsDialogContext>();
        details->match = cell.match;
        details->targetPlayerTag = cell.targetPlayer;
        details->forceResultDisplay = true;
        ui::OpenDialog(details);
    });
}

void ReplayTabPanel::SetMatches(std::vector<std::shared_ptr<player::MatchData>> matches,
                                const std::string& targetPlayer) {
    // Sorts the panel's own copy of the vector. The comparison works on matches, not on pointers,
    // hence the projection; its `auto&` avoids copying a match at each comparison.
    std::ranges::stable_sort(
        matches, player::SortNewestFirst, [](const auto& match) -> auto& { return *match; });
    // All cells are created anew, because ShowDifference would keep the cells of matches already
    // listed, together with their former target player.
    replayList->SetMatches(matches, targetPlayer, true);
}

void ReplayTabPanel::UpdateUI() { replayList->UpdateList(); }
// An empty list also switches on the visuals for "no replays".
void ReplayTabPanel::Clear() { replayList->SetMatches({}, "", true); }
std::string ReplayTabPanel::SerializeState() const { return replayList->GetFocusedMatchId(); }

void ReplayTabPanel::RecoverState(const std::string& matchId) {
    replayList->Focus([&](const ReplayCellData& cell) { return cell.match->id == matchId; }, {});
}

}
