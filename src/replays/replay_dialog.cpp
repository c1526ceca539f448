/*
 * Lists matches, newest first, and opens the details of the one that is clicked. The matches come
 * from the context, or from the local user's public profile if there is none. While the dialog is
 * open, it listens for results that have been revealed and refreshes the cell in question.
 */
#include "replays/replay_dialog.h"

#include <algorithm>

#include "meta/profile/replay_list_widget.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "replays/play_replay.h"

namespace quintara::replays {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void ReplayDialog::Describe(engine::Description<ReplayDialog>& d) {
    d.Base<ADialog>().Fields<&ReplayDialog::headerTxt, &ReplayDialog::replayList>();
}

void ReplayDialog::InitializeView() { replayList->SetClickCallback(Bind<&ReplayDialog::OnCellClicked>(this)); }

void ReplayDialog::OnContextChanged() {
    // Declared out here because `context` may refer to it until the end of the method.
    ReplayDialogContext own;
    own.matches = player::LocalUser().publicProfile->matches;
    const auto* const given = GetContext<ReplayDialogContext>();
    const ReplayDialogContext& context = given ? *given : own;
    headerTxt->SetText(context.contentTitle ? context.contentTitle : ui::LocalizedText("label_header_replays"));
    const IReplayStateProvider& seenResults = GetService<ReplayStorageService>()->StateProvider();
    // A forced display uses a provider of its own instead of the stored marks, so it doesn't
    // depend on which results have been seen.
    replayList->SetReplayStateProvider(context.forceResultDisplay ? SimpleReplayStateProvider::Show() : seenResults);
    // Sorting works on a copy, as the context is constant. Matches that compare equal keep their
    // given order.
    auto matches = context.matches;
    std::ranges::stable_sort(matches, [](const auto& a, const auto& b) { return SortNewestFirst(*a, *b); });
    replayList->SetMatches(matches, context.targetPlayer, true);
    if (context.focusedMatchId.empty()) return;
    replayList->Focus([&](const meta::ReplayCellData& cell) { return cell.match->id == context.focusedMatchId; }, {});
}

void ReplayDialog::OnOpen() {
    GetSignal<ReplayResultShownSignal>().AddListener(Bind<&ReplayDialog::OnReplayResultShown>(this));
}

void ReplayDialog::OnClose() {
    // Has to name the same method and object as in OnOpen, or the closed dialog would go on
    // receiving the signal.
    GetSignal<ReplayResultShownSignal>().RemoveListener(Bind<&ReplayDialog::OnReplayResultShown>(this));
    replayList->Scroller().ScrollToTop({});
}

std::any ReplayDialog::SerializeState() {
    const auto* const context = GetContext<ReplayDialogContext>();
    // Without a context, the state holds a null pointer of the same type. RecoverState can still
    // cast it, and the dialog lists the user's own matches again.
    return context ? std::make_shared<ReplayDialogContext>(*context) : nullptr;
}

void ReplayDialog::RecoverState(const std::any& state) {
    SetContext(std::any_cast<std::shared_ptr<ReplayDialogContext>>(state));
}

void ReplayDialog::OnCellClicked(const meta::ReplayCellData& cell) {
    const auto details = std::make_shared<ReplayDetailsDialogContext>();
    details->match = cell.match;
    details->targetPlayerTag = cell.targetPlayer;
    // Carries the cell's setting over, so a result visible in the list isn't hidden again in the
    // details.
    details->forceResultDisplay = cell.showResult;
    ui::OpenDialog(details);
}

void ReplayDialog::OnReplayResultShown(const std::string& matchId) { replayList->UpdateMatch(matchId); }

}
