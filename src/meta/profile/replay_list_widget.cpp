/*
 * Keeps the cells of the list in step with a list of matches, which are compared by their id.
 * SetMatches either replaces all cells or lets ShowDifference remove, shift and insert single
 * ones. The state provider is asked when a cell is made, when the provider changes and on
 * UpdateMatch; in between, the answer is kept in the cell.
 */
#include "meta/profile/replay_list_widget.h"

#include <algorithm>

namespace quintara::meta {

void ReplayListWidget::Describe(engine::Description<ReplayListWidget>& d) {
    d.Base<DynamicListWidget<Cell, ReplayListCellRenderer>>().Fields<&ReplayListWidget::noReplaysVisuals>();
}

void ReplayListWidget::SetReplayStateProvider(const replays::IReplayStateProvider& provider) {
    stateProvider = &provider;
    // The entries are shared pointers, so this changes the listed cells themselves, and UpdateList
    // only has to draw them again.
    for (const Cell& cell : Entries()) cell->showResult = provider.HasResultBeenShown(*cell->match);
    if (!Entries().empty()) UpdateList();
}

void ReplayListWidget::SetMatches(const Matches& matches, const std::string& targetPlayer, bool showAll) {
    noReplaysVisuals->SetActive(matches.empty());
    if (!showAll) return ShowDifference(matches, targetPlayer);
    std::vector<Cell> cells;
    for (const auto& match : matches) cells.push_back(MakeCell(match, targetPlayer));
    SetEntries(cells);
}

void ReplayListWidget::ShowDifference(const Matches& matches, const std::string& targetPlayer) {
    // Runs backwards, so a removal doesn't move the entries still to be visited. From A, B, C to
    // B, C: C (2 to 1) and B (1 to 0) are marked as shifted, then A is removed. Cells that stay
    // aren't reordered among themselves.
    for (int i = static_cast<int>(Entries().size()) - 1; i >= 0; --i) {
        const Cell cell = Entries()[i];
        const auto found = std::ranges::find(matches, cell->match->id, &player::MatchData::id);
        if (found == matches.end()) {
            RemoveCell(cell);
        } else if (found - matches.begin() != i) {
            cell->state = ReplayCellData::EState::Shifted;
            UpdateCell(i);
        }
    }
    // Runs forwards, so the matches before i are already in place when match i is inserted.
    for (int i = 0; i < std::ssize(matches); ++i) {
        // With A, A, B and an empty list, the second A is skipped, and B goes to place 1 instead
        // of 2.
        const int place = std::min(i, static_cast<int>(Entries().size()));  // smaller only if a match is listed twice
        if (!FindCell(matches[i]->id)) InsertCell(place, MakeCell(matches[i], targetPlayer));
    }
}

void ReplayListWidget::UpdateMatch(const std::string& matchId) {
    const Cell cell = FindCell(matchId);
    if (!cell) return;
    cell->showResult = stateProvider->HasResultBeenShown(*cell->match);
    UpdateCell(cell);
}

std::string ReplayListWidget::GetFocusedMatchId() const {
    const Cell cell = GetFocusedData();
    return cell ? cell->match->id : "";
}

void ReplayListWidget::OnRendererCreated(ReplayListCellRenderer& renderer) {
    // Binds the list's own method and not clickCallback itself, so a callback set later also
    // reaches renderers that already exist.
    renderer.SetClickCallback(engine::Bind<&ReplayListWidget::OnOpenDetails>(this));
}

ReplayListWidget::Cell ReplayListWidget::MakeCell(std::shared_ptr<player::MatchData> match,
                                                  const std::string& targetPlayer) const {
    // Must come before the next statement, which moves `match` away.
    const bool showResult = stateProvider->HasResultBeenShown(*match);
    // The arguments follow the order of the fields of ReplayCellData. The state Show makes a new
    // cell play its entrance once.
    return std::make_shared<ReplayCellData>(std::move(match), targetPlayer, ReplayCellData::EState::Show, showResult,
                                            showLocalPlayerOverlay);
}

ReplayListWidget::Cell ReplayListWidget::FindCell(const std::string& matchId) const {
    const auto found = std::ranges::find_if(Entries(), [&](const Cell& cell) { return cell->match->id == matchId; });
    return found == Entries().end() ? nullptr : *found;
}

}
