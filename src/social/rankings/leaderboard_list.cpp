/*
 * Keeps a ranked list in step with the board that the player picked. The controller shows a cached
 * scoring if it is up to date, otherwise it shows the loading state and asks the service. Answers
 * go into the cached scoring and from there to the widget, which numbers the rows, compares them
 * with remembered ranks and splits them between fixed top cells and a scrolling list. Cells hold
 * shared rows, so a rank change marked as viewed stays marked when another cell shows the row.
 */
#include "social/rankings/leaderboard_list.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "app/services/error_service.h"
#include "backend/network_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "engine/routine.h"
#include "meta/events/season_event.h"
#include "player/game_state.h"
#include "social/rankings/leaderboard_service.h"
#include "social/rankings/rank_delta_widget.h"
#include "ui/dialogs/popup.h"

namespace quintara::social {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using engine::Bind;

static core::IBrendixLogger& BoardLog() { return core::Logger<ALeaderboardWidgetController>(); }

void RankedCellRendererConfig::Describe(engine::Description<RankedCellRendererConfig>& d) {
    using D = RankedCellRendererConfig;
    d.Field<&D::animateUnchangedRanks>("AnimateUnchangedRanks")
        .Field<&D::animateAlreadyViewedRanks>("AnimateAlreadyViewedRanks")
        .Field<&D::delayRange>("delayRange");
}

void RankedCellRendererConfig::ShowRankDelta(engine::Animator& animator, int rankDelta, bool& viewed) const {
    if (viewed && !animateAlreadyViewedRanks) return animator.Play("Idle", 1);
    if (rankDelta == 0 && !animateUnchangedRanks) return;

    const float delay = engine::The<engine::Random>().Float(delayRange.x, delayRange.y);
    // The speed is the inverse of the delay: 0.5 seconds gives 2. The clamp keeps a delay of 0
    // from dividing by zero and gives 1000 instead.
    animator.SetFloat("ShowSpeed", 1 / std::clamp(delay, 0.001f, 1000.0f));
    animator.SetInteger("Delta", rankDelta);
    animator.SetTrigger("UpdateDelta");
    viewed = true;
    // The smallest positive normal float lets the animator take in the new parameters while
    // practically no time passes.
    animator.Advance(std::numeric_limits<float>::min());
}

void BaseLeaderboardListCellRenderer::Describe(engine::Description<BaseLeaderboardListCellRenderer>& d) {
    using D = BaseLeaderboardListCellRenderer;
    d.Base<DynamicCellRenderer<ALeaderboardCellData>>()
        .Fields<&D::nameTxt, &D::rankTxt, &D::scoreTxt, &D::rankDeltaWidget, &D::button>()
        .OptionalFields<&D::animator, &D::selfOverlay>()
        .Fields<&D::fixedVariant, &D::config>();
}

void BaseLeaderboardListCellRenderer::InitializeWidget() {
    button->OnClick.Add(Bind<&BaseLeaderboardListCellRenderer::OnClicked>(this));
}

// An inactive animator forgets its parameters.
void BaseLeaderboardListCellRenderer::OnEnabled() {
    if (Data()) UpdateAnimator();
}

void BaseLeaderboardListCellRenderer::OnDataUpdated() {
    nameTxt->SetText(ui::PlayerText(Data()->Name()));
    rankTxt->SetText(ui::LocalizedNumber(Data()->rank));
    scoreTxt->SetText(ui::LocalizedNumber(Data()->Score()));
    rankDeltaWidget->SetRankDelta(Data()->rankDelta, true);
    if (selfOverlay) selfOverlay->SetActive(Data()->IsSelf());
    UpdateAnimator();
}

void BaseLeaderboardListCellRenderer::OnClicked() {
    if (Data()) clickCallback(*Data());
}

void BaseLeaderboardListCellRenderer::UpdateAnimator() {
    if (!animator) return;
    ALeaderboardCellData& row = *Data();
    // Follows the rank, not the position in the list, so the stripes continue from the top cells
    // into the list.
    if (!fixedVariant) animator->SetBool("Odd", row.rank % 2 == 1);
    config.ShowRankDelta(*animator, row.rankDelta, row.viewed);
}

void BaseLeaderboardWidget::Describe(engine::Description<BaseLeaderboardWidget>& d) {
    using D = BaseLeaderboardWidget;
    d.Base<DynamicListWidget<std::shared_ptr<ALeaderboardCellData>, BaseLeaderboardListCellRenderer>>()
        .Fields<&D::loadingGameObject, &D::noEntriesGameObject, &D::failureGameObject, &D::listContainer,
                &D::topRanks>()
        .Fields<&D::cellDelay, &D::cellsToDelay, &D::animateOnReopen>()
        .OptionalFields<&D::allOnTopGameObject, &D::topRankSeparator>();
}

void BaseLeaderboardWidget::InitializeWidget() {
    DynamicListWidget::InitializeWidget();
    // The top cells are fields of this widget. Cells that the list creates get the same callback
    // in OnRendererCreated.
    for (const auto& cell : topRanks) cell->SetClickCallback(Bind<&BaseLeaderboardWidget::OnEntrySelected>(this));
    ShowOverlays(false, 0);
    // ShowOverlays has just turned this on for a count of 0, but nothing has been requested yet.
    noEntriesGameObject->SetActive(false);
}

void BaseLeaderboardWidget::OnRendererCreated(BaseLeaderboardListCellRenderer& renderer) {
    renderer.SetClickCallback(Bind<&BaseLeaderboardWidget::OnEntrySelected>(this));
}

void BaseLeaderboardWidget::SetScores(Scoring& scoring) {
    // Comes before the copy, because it gets the scoring itself and may change its rows.
    const bool needsSorting = UpdateSelf(scoring);
    rows = scoring.rows;
    if (rows.empty()) GetService<backend::NetworkService>()->InternetReachable(true, false);
    // Highest score first, and equal scores keep the order they came in. Only the widget's copy is
    // sorted; the cached list keeps its order, although both point to the same rows.
    if (needsSorting) std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row->Score(); });

    const RankDeltaScoring& memory = scoring.rankDelta;
    const int filterScore = GetModel<LeaderboardModel>()->filterScore;
    for (int rank = 1; const auto& row : rows) {
        // Rows whose score equals the filter score show no change, and neither does a board
        // without remembered ranks.
        const bool hasHistory = memory.HasValue() && row->Score() != filterScore;
        row->rankDelta = hasHistory ? memory.GetDelta(row->Tag(), rank) : 0;
        row->rank = rank++;
    }
    // Must follow the loop, which still needs the old ranks for the differences and gives the rows
    // their new ones.
    if (!memory.Serialized()) scoring.rankDelta.Serialize(rows);

    ShowOverlays(false, static_cast<int>(rows.size()));
    // With 10 rows and 3 top cells, 3 rows go to the top and 7 to the list. With 2 rows the list
    // stays empty.
    const std::size_t topCount = std::min(rows.size(), topRanks.size());
    for (std::size_t i = 0; i < topCount; ++i) topRanks[i]->SetData(rows[i]);
    listedRows.assign(rows.begin() + static_cast<std::ptrdiff_t>(topCount), rows.end());

    StopRoutine(listBuilder);
    Clear();
    if (!IsActiveAndEnabled()) return;  // the answer came late; `OnEnabled` will show the list
    // A pending scroll needs the complete list, so the cells are not added one by one then.
    if (cellDelay <= 0 || (wasViewed && !animateOnReopen) || pendingScroll) return FinishList();
    wasViewed = true;
    listBuilder = StartRoutine(BuildList());
}

void BaseLeaderboardWidget::ShowLoading() {
    StopRoutine(listBuilder);
    rows.clear();
    listedRows.clear();
    Clear();
    ShowOverlays(true, 0);
}

void BaseLeaderboardWidget::ShowFailure() {
    // Stops the routine and clears the rows. The loading sign is then swapped for the failure
    // sign, and the sign for an empty board stays off.
    ShowLoading();
    loadingGameObject->SetActive(false);
    failureGameObject->SetActive(true);
}

void BaseLeaderboardWidget::ShowOverlays(bool isLoading, int entryCount) {
    loadingGameObject->SetActive(isLoading);
    failureGameObject->SetActive(false);
    noEntriesGameObject->SetActive(!isLoading && entryCount == 0);
    listContainer->SetActive(entryCount > 0);
    if (allOnTopGameObject) allOnTopGameObject->SetActive(entryCount <= std::ssize(topRanks));
    if (topRankSeparator) topRankSeparator->SetActive(entryCount > 2);
    for (int i = 0; i < std::ssize(topRanks); ++i) topRanks[i]->Object().SetActive(i < entryCount);
}

engine::Routine BaseLeaderboardWidget::BuildList() {
    for (int i = 0; i < cellsToDelay && i < std::ssize(listedRows); ++i) {
        AddCell(listedRows[i]);
        co_await engine::Seconds(cellDelay);
    }
    // Continues after the cells that exist already: with 30 rows and 8 delayed cells, the other 22
    // follow together.
    for (std::size_t i = Entries().size(); i < listedRows.size(); ++i) AddCell(listedRows[i]);
}

// Adds the remaining rows at once. The routine that adds them one by one ends when the list is hidden.
void BaseLeaderboardWidget::FinishList() {
    StopRoutine(listBuilder);
    if (Entries().size() < listedRows.size()) SetEntries(listedRows);
    // Without rows the request to scroll is kept, so a selection made while loading takes effect
    // when SetScores arrives here.
    if (rows.empty() || !pendingScroll) return;
    // Taken out of the member, so that later updates do not scroll again.
    const ui::ScrollParams params = *std::exchange(pendingScroll, std::nullopt);
    Focus([&](const ALeaderboardCellData& row) { return row.Tag() == lastSelected; }, params);
}

void BaseLeaderboardWidget::SelectAndScrollTo(const std::string& tag, const ui::ScrollParams& params) {
    lastSelected = tag;
    pendingScroll = params;
    FinishList();
}

void BaseLeaderboardWidget::ClearSelection() {
    lastSelected.clear();
    pendingScroll.reset();
}

void ALeaderboardWidgetController::Describe(engine::Description<ALeaderboardWidgetController>& d) {
    d.Base<AWidgetController<BaseLeaderboardWidget>>().Fields<&ALeaderboardWidgetController::highscoreEntries>();
}

void ALeaderboardWidgetController::RegisterAtWidget(BaseLeaderboardWidget&) {
    core::GlobalContext::GetSignal<player::UserUpdatedSignal>().AddListener(
        Bind<&ALeaderboardWidgetController::OnUserUpdated>(this));
    core::GlobalContext::GetSignal<meta::SeasonEventEndedSignal>().AddListener(
        Bind<&ALeaderboardWidgetController::OnSeasonEnded>(this));
}

void ALeaderboardWidgetController::InvalidateScorings() { GetModel<LeaderboardModel>()->ClearScorings(boards); }

// `wanted` is the board to show and `requested` the one whose answer is awaited, or None. They
// differ when the player switches boards during a request.
void ALeaderboardWidgetController::RequestLeaderboard(player::ELeaderboardType boardType) {
    // The selection belongs to one board, so it survives a repeated request but not a switch.
    if (std::exchange(wanted, boardType) != boardType) Widget().ClearSelection();
    Scoring& scoring = GetModel<LeaderboardModel>()->GetOrAddScoring(boardType);
    isLoading = !IsUpToDate(scoring);
    if (!isLoading) return Widget().SetScores(scoring);

    Widget().ShowLoading();
    if (requested != player::ELeaderboardType::None)
        return;  // when its answer comes, `EndRequest` requests the wanted one
    requested = boardType;
    // The remembered ranks are loaded before the answer comes, because SetScores compares the new
    // rows with them.
    scoring.rankDelta.Deserialize();
    GetService<LeaderboardService>()->RequestLeaderboardUpdate(boardType, highscoreEntries, Country(boardType));
}

void ALeaderboardWidgetController::SelectEntry(const std::string& tag, float duration) {
    if (tag.empty()) return Widget().ClearSelection();
    Widget().SelectAndScrollTo(tag, {.duration = duration, .ease = engine::Ease::Linear});
}

// Returns true if the answer is for the leaderboard that the player wants to see. Otherwise requests that one if it is
// not shown yet.
bool ALeaderboardWidgetController::EndRequest(player::ELeaderboardType boardType) {
    if (boardType != requested) return false;
    // Must be reset before the call below, which would otherwise return early as if a request were
    // still running. Example: A is requested and the player switches to B; the answer for A clears
    // `requested`, and B is then requested or taken from the cache.
    requested = player::ELeaderboardType::None;
    if (boardType == wanted) return true;
    if (isLoading) RequestLeaderboard(wanted);
    return false;
}

void ALeaderboardWidgetController::OnReceived(player::ELeaderboardType boardType, LeaderboardRows rows) {
    if (!IsBoardHandled(boardType)) return;
    // The map also requests this leaderboard, but only its first rows. These must not replace a longer list.
    Scoring& scoring = GetModel<LeaderboardModel>()->GetOrAddScoring(boardType);
    // Determined before the rows are moved away below.
    const bool showsLess = boardType == wanted && Widget().EntryCount() < std::ssize(rows);
    // An equally long answer replaces the old rows, since it is newer.
    if (rows.size() >= scoring.rows.size())
        scoring.rows = std::move(rows);
    else
        BoardLog().LogDebug("Skipped scoring update for {0} as old scoring had more entries.", boardType);
    // EndRequest stands first because it must run for each handled answer. An answer nobody here
    // asked for is still shown if it has more rows than the widget.
    if (EndRequest(boardType) || showsLess) Widget().SetScores(scoring);
}

void ALeaderboardWidgetController::OnFailed(player::ELeaderboardType boardType, bool hasTimedOut) {
    // A failure for a board that the player has left is not shown, but EndRequest can still start
    // the request for the wanted one.
    if (!EndRequest(boardType)) return;
    BoardLog().LogWarning("Setting up {0} leaderboard with empty list due to request failure.", boardType);
    Widget().ShowFailure();
    if (!hasTimedOut) return;
    ui::ShowNotice("LeaderboardWidgetController-Exception", ui::LocalizedText(app::ErrorCodes::BackendTimeout.header),
                   ui::LocalizedText(app::ErrorCodes::BackendTimeout.description));
}

}
