/*
 * Runs a dialog with three tabs that share one profile. InitializeView builds the tabs;
 * OnContextChanged picks the context's profile or the local one and hands its parts to the panels.
 * SerializeState packs that profile, the focused tab and two scroll targets into a new context,
 * which RecoverState gives to SetContext. OnOpen and OnClose announce the player's matching online
 * status.
 */
#include "meta/profile/player_profile_dialog.h"

#include "meta/profile/player_profile_overview_widget.h"
#include "meta/profile/profile_tab_panels.h"
#include "player/game_state.h"
#include "player/shared/player_status.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

void PlayerProfileDialog::Describe(engine::Description<PlayerProfileDialog>& d) {
    using D = PlayerProfileDialog;
    d.Base<ADialog>()
        .Fields<&D::profileTab, &D::achievementsTab, &D::replaysTab, &D::tabView, &D::tabBar, &D::headerText>();
}

void PlayerProfileDialog::InitializeView() {
    tabController.emplace(*tabView, *tabBar);
    tabView->OnTabChanged.Add(engine::Bind<&PlayerProfileDialog::OnTabSelected>(this));
    // The order of these calls fixes the indices: 0 is the profile, 1 the achievements and 2 the
    // replays. The headers in OnTabSelected and the casts to and from EPlayerProfileTabs depend on
    // it.
    tabController->AddTab(*profileTab);
    tabController->AddTab(*achievementsTab);
    tabController->AddTab(*replaysTab);
    OnTabSelected(0);
}

void PlayerProfileDialog::OnContextChanged() {
    const auto* const shown = GetContext<PlayerProfileDialogContext>();
    profile = shown ? shown->profile : LocalPlayerProfile();
    profileTab->SetData(profile);
    achievementsTab->SetData(profile);
    replaysTab->SetMatches(profile.publicProfile->matches, profile.publicProfile->tag);
    const player::Friend* const asFriend = player::LocalUser().GetFriend(profile.score->tag);
    profileTab->SetFacebookName(asFriend ? asFriend->facebookName : "");
    if (!shown) return;

    tabController->SetFocusedTab(static_cast<int>(shown->tab));
    // Has to follow SetData and SetMatches above, which supply the entries to scroll to.
    if (shown->achievementsState) achievementsTab->RecoverState(*shown->achievementsState);
    if (!shown->replaysState.empty()) replaysTab->RecoverState(shown->replaysState);
}

void PlayerProfileDialog::OnOpen() {
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(
        std::make_shared<player::PlayerProfilePlayerStatus>(profile.score->tag, profile.score->name.Value()));
}

void PlayerProfileDialog::OnClose() {
    profileTab->Clear();
    replaysTab->Clear();
    achievementsTab->ScrollToTop();
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::MenuPlayerStatus::Instance());
}

void PlayerProfileDialog::OnBecomeForeground() {
    tabView->SetFocus(true);
    profileTab->UpdateClan();
    achievementsTab->UpdateUI();
    replaysTab->UpdateUI();
}

std::any PlayerProfileDialog::SerializeState() {
    const auto state = std::make_shared<PlayerProfileDialogContext>(
        profile, static_cast<EPlayerProfileTabs>(tabView->FocusedTabIndex()));
    state->achievementsState = achievementsTab->SerializeState();
    state->replaysState = replaysTab->SerializeState();
    return state;
}

void PlayerProfileDialog::RecoverState(const std::any& state) {
    // The pointer form of any_cast gives null for an empty state or another type, and the dialog
    // then keeps its context.
    if (const auto* const saved = std::any_cast<std::shared_ptr<PlayerProfileDialogContext>>(&state))
        SetContext(*saved);
}

void PlayerProfileDialog::OnTabSelected(int index) {
    constexpr const char* headers[] = {"label_player_profile_header", "label_achievements_playerProfile",
                                       "label_header_replays"};
    // With the three tabs of InitializeView this check also keeps the index inside the array, so a
    // fourth tab needs a fourth header.
    if (tabView->IsValidTabIndex(index)) headerText->SetKey(headers[index]);
}

}
