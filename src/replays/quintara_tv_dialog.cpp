/*
 * Runs a dialog with four tabs of matches, in which a click on a match opens its details. `SetTab`
 * is the centre: it stores `currentTab` and derives from it the selected button, the spoiler
 * controls, the updates of the recent matches and the list, which `GetMatches` reads from
 * `ReplayStorageService`. An update signal refills the list only if it concerns the current tab.
 * `OnOpen` attaches the listeners and restores the last tab and update time from the runtime
 * state, where `OnClose` has left them.
 */
#include "replays/quintara_tv_dialog.h"

#include "app/services/runtime_state_model.h"
#include "meta/profile/replay_list_widget.h"
#include "player/game_state.h"
#include "replays/play_replay.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::replays {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

namespace {

// Lives in the `RuntimeStateModel`, so it outlasts a closed dialog. `tab{}` is the first
// enumerator, `Recent`.
struct QuintaraTvRuntimeState : app::IRuntimeState {
    QuintaraTvDialog::ETabs tab{};
    engine::DateTime lastRecentMatchesUpdate;
};

}

void TvCategoryButton::Describe(engine::Description<TvCategoryButton>& d) {
    d.Base<LabelButton>().Fields<&TvCategoryButton::animator>();
}

void TvCategoryButton::SetSelected(bool value) {
    isSelected = value;
    // The flag is set before the trigger, so that whatever the trigger starts finds the new value.
    animator->SetBool("Selected", isSelected);
    animator->SetTrigger("Normal");
}

void QuintaraTvDialog::Describe(engine::Description<QuintaraTvDialog>& d) {
    using D = QuintaraTvDialog;
    d.Base<ADialog>().Fields<&D::categoryButtons, &D::replayList, &D::spoilerToggle, &D::spoilerContainer>();
}

void QuintaraTvDialog::InitializeView() {
    for (int i = 0; i < std::ssize(categoryButtons); ++i) {
        // The index becomes the tab, so the buttons must be in the order of `ETabs`: the button at
        // index 2 opens `Own`. A click on the current tab is ignored, otherwise it would refill
        // the list and scroll it to the top.
        categoryButtons[i]->AddListener(Bind(this, [this, tab = static_cast<ETabs>(i)] {
            if (tab != currentTab) SetTab(tab);
        }));
    }
    replayList->SetClickCallback(Bind<&QuintaraTvDialog::OnReplayClicked>(this));
    spoilerToggle->OnChanged.Add(Bind<&QuintaraTvDialog::OnSpoilerToggled>(this));
    // `OnOpen`, `OnClose` and `SetTab` dereference `recentMatches` without a test, so it must
    // exist before they run.
    recentMatches.emplace();
}

void QuintaraTvDialog::OnContextChanged() {
    // A closed dialog needs nothing here, because `OnOpen` shows the context itself.
    if (IsOpen()) ShowContext();
}

void QuintaraTvDialog::OnOpen() {
    spoilerToggle->SetState(GetService<ReplayStorageService>()->ShowSpoiler());
    const auto* const last = GetModel<app::RuntimeStateModel>()->GetRuntimeStateIfAvailable<QuintaraTvRuntimeState>();
    // Must precede `SetTab`, which may start the updates of the recent matches and would do so
    // without the restored time.
    if (last) recentMatches->lastUpdate = last->lastRecentMatchesUpdate;
    ListenToSignals(true);
    // `ShowContext` does nothing without a context, so a tab has to be set first. If there is a
    // context, its tab then replaces this one.
    SetTab(last ? last->tab : ETabs::Recent);
    ShowContext();
}

void QuintaraTvDialog::OnClose() {
    ListenToSignals(false);
    recentMatches->Stop();
    auto& state = GetModel<app::RuntimeStateModel>()->GetRuntimeState<QuintaraTvRuntimeState>();
    state.tab = currentTab;
    state.lastRecentMatchesUpdate = recentMatches->lastUpdate;
    // Leaves the closed dialog with an empty list. `SetTab` fills it again at the next opening.
    replayList->SetMatches({}, "", true);
}

void QuintaraTvDialog::ListenToSignals(bool isListening) {
    // One lambda serves both directions, so each listener is named once and what is added is also
    // what is removed.
    const auto listen = [&](auto& signal, const auto& listener) {
        isListening ? signal.AddListener(listener) : signal.RemoveListener(listener);
    };
    listen(GetSignal<RecentMatchesUpdatedSignal>(), Bind<&QuintaraTvDialog::OnRecentMatchesUpdated>(this));
    listen(GetSignal<PopularMatchesUpdatedSignal>(), Bind<&QuintaraTvDialog::OnPopularMatchesUpdated>(this));
    listen(GetSignal<FriendMatchesUpdatedSignal>(), Bind<&QuintaraTvDialog::OnFriendMatchesUpdated>(this));
    listen(GetSignal<ReplayResultShownSignal>(), Bind<&QuintaraTvDialog::OnReplayResultShown>(this));
}

std::any QuintaraTvDialog::SerializeState() {
    return std::make_shared<Context>(currentTab, replayList->GetFocusedMatchId());
}

void QuintaraTvDialog::RecoverState(const std::any& state) {
    // The cast throws `std::bad_any_cast` for any other type, so `SerializeState` must store
    // exactly a `std::shared_ptr<Context>`.
    SetContext(std::any_cast<std::shared_ptr<Context>>(state));
}

void QuintaraTvDialog::ShowContext() {
    const auto* const context = GetContext<Context>();
    if (!context) return;
    SetTab(context->tab);
    // Has to follow `SetTab`, which fills the list that is searched here and scrolls it to the
    // top.
    replayList->Focus([&](const meta::ReplayCellData& cell) { return cell.match->id == context->focusedMatchId; }, {});
}

void QuintaraTvDialog::SetTab(ETabs tab) {
    currentTab = tab;
    for (int i = 0; i < std::ssize(categoryButtons); ++i) {
        categoryButtons[i]->SetSelected(i == static_cast<int>(tab));
    }
    replayList->SetLocalPlayerOverlayEnabled(tab != ETabs::Own);
    // The toggle would change nothing on the tab `Own`, where `UpdateSpoiler` shows all results
    // anyway.
    spoilerContainer->SetActive(tab != ETabs::Own);
    tab == ETabs::Recent ? recentMatches->Start() : recentMatches->Stop();
    // Only asks for newer matches. The list is filled below with what the storage has now, and
    // again when `PopularMatchesUpdatedSignal` arrives.
    if (tab == ETabs::Popular) GetService<ReplayStorageService>()->UpdatePopularMatches();
    // Comes before the list is filled, so that the new matches don't start with the provider of
    // the previous tab.
    UpdateSpoiler();
    UpdateMatchList(true);
    replayList->Scroller().ScrollToTop({});
}

// The results of the player's own matches are always shown.
void QuintaraTvDialog::UpdateSpoiler() {
    const bool showsAll = currentTab == ETabs::Own || spoilerToggle->IsActivated();
    const IReplayStateProvider& seenResults = GetService<ReplayStorageService>()->StateProvider();
    replayList->SetReplayStateProvider(showsAll ? SimpleReplayStateProvider::Show() : seenResults);
}

// `showAll` is true when the tab is set, and false when new matches arrive for the tab already
// shown.
void QuintaraTvDialog::UpdateMatchList(bool showAll) {
    replayList->SetMatches(GetMatches(), player::LocalUser().playerTag, showAll);
}

ReplayStorageService::Matches QuintaraTvDialog::GetMatches() const {
    const auto storage = GetService<ReplayStorageService>();
    switch (currentTab) {
        case ETabs::Recent:
            return storage->GetRecentMatches();
        case ETabs::Popular:
            return storage->GetPopularMatches();
        case ETabs::Own:
            return storage->GetPlayerMatches();
        case ETabs::Friends:
            return storage->GetFriendMatches();
    }
    // Reached only by a value without a case above, so a new tab needs its own case to show
    // matches.
    return {};
}

void QuintaraTvDialog::OnReplayClicked(const meta::ReplayCellData& cell) {
    const auto details = std::make_shared<ReplayDetailsDialogContext>();
    details->match = cell.match;
    details->targetPlayerTag = cell.targetPlayer;
    details->forceResultDisplay = spoilerToggle->IsActivated();
    ui::OpenDialog(details);
}

void QuintaraTvDialog::OnSpoilerToggled(bool isEnabled) {
    GetService<ReplayStorageService>()->SetSpoilerEnabled(isEnabled);
    // Exchanges only the provider; the matches in the list stay the same.
    UpdateSpoiler();
}

void QuintaraTvDialog::OnMatchesUpdated(ETabs tab) {
    // Updates for a hidden tab can be dropped, because `SetTab` reads the storage again when that
    // tab is chosen.
    if (tab == currentTab) UpdateMatchList(false);
}

void QuintaraTvDialog::OnReplayResultShown(const std::string& matchId) { replayList->UpdateMatch(matchId); }

}
