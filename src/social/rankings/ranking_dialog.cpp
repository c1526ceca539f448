/*
 * Switches one dialog between several leaderboards. `InitializeView` gives the controllers their
 * boards and connects the buttons. Taps, a new context, becoming visible and a recovered state all
 * lead to `SelectLeaderboard`, which updates buttons, visuals and lists and then requests the data
 * from the matching controller. `currentSelection` ties these together: it tells which board to
 * reopen, which one to save and whether a selection is a repetition.
 */
#include "social/rankings/ranking_dialog.h"

#include <limits>

#include "core/messaging/global_context.h"
#include "meta/widgets/list_origin_button.h"
#include "social/rankings/clan_leaderboard.h"
#include "social/rankings/player_leaderboard.h"
#include "social/rankings/ranking_dialog_context.h"

namespace quintara::social {

void LeaderboardButton::Describe(engine::Description<LeaderboardButton>& d) {
    d.Base<BaseButton>().Fields<&LeaderboardButton::leaderboard, &LeaderboardButton::animator>();
}

void LeaderboardButton::SetSelected(bool isSelected) {
    animator->SetBool("Selected", isSelected);
    animator->SetTrigger("Normal");
    // `min()` is the smallest positive normal float, not a negative number. The step makes the
    // animator process the new values now, with practically no time passing.
    animator->Advance(std::numeric_limits<float>::min());
}

void RankingDialog::RankingType::Describe(engine::Description<RankingType>& d) {
    d.Fields<&RankingType::button, &RankingType::leaderboard, &RankingType::visuals>();
}

void RankingDialog::Describe(engine::Description<RankingDialog>& d) {
    using D = RankingDialog;
    d.Base<ADialog>()
        .Fields<&D::rankings, &D::playerLeaderboard, &D::hallOfFame, &D::clanLeaderboard, &D::listOriginButton>();
}

void RankingDialog::InitializeView() {
    playerLeaderboard->SetBoards({player::ELeaderboardType::Local, player::ELeaderboardType::Global});
    hallOfFame->SetBoards({player::ELeaderboardType::HallOfFame});
    clanLeaderboard->SetBoards({player::ELeaderboardType::Clan});
    for (const RankingType& ranking : rankings) {
        // The board is read from the button once, here, and kept by value in the callback.
        const auto select = [this, type = ranking.button->Leaderboard()] { SelectLeaderboard(type); };
        ranking.button->AddListener(engine::Callback<>(GetLife(), select));
    }
}

void RankingDialog::OnContextChanged() {
    if (const auto* const context = GetContext<RankingDialogContext>()) SelectLeaderboard(context->leaderboardType);
}

void RankingDialog::OnBecomeVisible() {
    using enum player::ELeaderboardType;
    // Selecting the current board again is cheap if its rows are present, and requests them if
    // they have been cleared meanwhile.
    SelectLeaderboard(currentSelection == None ? Local : currentSelection);
}

// Local and Global share the player controller. None would end up there too, so callers rule it
// out first.
ALeaderboardWidgetController& RankingDialog::ControllerOf(player::ELeaderboardType leaderboard) const {
    if (leaderboard == player::ELeaderboardType::Clan) return *clanLeaderboard;
    return leaderboard == player::ELeaderboardType::HallOfFame ? *hallOfFame : *playerLeaderboard;
}

void RankingDialog::SelectLeaderboard(player::ELeaderboardType leaderboard) {
    // A repeated selection is ignored only while the board has rows. After a failed request,
    // another tap on the same button therefore tries again.
    const bool isShown =
        leaderboard == currentSelection && core::GlobalContext::GetModel<LeaderboardModel>()->HasScoring(leaderboard);
    if (leaderboard == player::ELeaderboardType::None || isShown) return;
    currentSelection = leaderboard;

    const engine::SceneObject* shownList = nullptr;
    for (const RankingType& ranking : rankings) {
        const bool isSelected = ranking.button->Leaderboard() == leaderboard;
        ranking.button->SetSelected(isSelected);
        for (const auto& visual : ranking.visuals) visual->SetActive(isSelected);
        if (isSelected) shownList = ranking.leaderboard.Get();
    }
    // This needs a loop of its own because several rankings may use the same list. If the loop
    // above switched lists directly, a later ranking that is not selected would hide the list that
    // the selected one had just shown.
    for (const RankingType& ranking : rankings) ranking.leaderboard->SetActive(ranking.leaderboard.Get() == shownList);

    ALeaderboardWidgetController& controller = ControllerOf(leaderboard);
    controller.Initialize();
    controller.RequestLeaderboard(leaderboard);
    listOriginButton->SetScroller(&controller.Widget().Scroller());
}

std::any RankingDialog::SerializeState() {
    if (currentSelection == player::ELeaderboardType::None) return {};
    return SerializedState{currentSelection, ControllerOf(currentSelection).Widget().GetLastSelected()};
}

void RankingDialog::RecoverState(const std::any& state) {
    // The pointer form of `any_cast` gives null for an empty or foreign state instead of throwing.
    // Without a selected row, the board is not restored either.
    const auto* const saved = std::any_cast<SerializedState>(&state);
    if (!saved || saved->lastSelected.empty()) return;
    SelectLeaderboard(saved->leaderboard);
    // Must follow the selection of the board, whose request it relies on: the scroll waits until
    // the rows are loaded. The duration of 0 leaves out the animation.
    ControllerOf(saved->leaderboard).SelectEntry(saved->lastSelected, 0);
}

}
