#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "social/rankings/leaderboard_model.h"
#include "toolbox/layout/cell_renderer.h"
#include "ui/lists/dynamic_list.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget_controller.h"

namespace quintara::meta {
struct Event;
}
namespace quintara::player {
struct User;
}

// The shared base of the leaderboards of players and of clans.
namespace quintara::social {

class RankDeltaWidget;

// How a cell shows the change of its rank.
struct RankedCellRendererConfig {
    static void Describe(engine::Description<RankedCellRendererConfig>& d);
    void ShowRankDelta(engine::Animator& animator, int rankDelta, bool& viewed) const;

    bool animateUnchangedRanks = true;
    bool animateAlreadyViewedRanks = false;
    engine::Vector2 delayRange{0, 0.2f};  // in seconds
};

class BaseLeaderboardListCellRenderer : public toolbox::DynamicCellRenderer<ALeaderboardCellData> {
public:
    static void Describe(engine::Description<BaseLeaderboardListCellRenderer>& d);

    void SetClickCallback(engine::Callback<ALeaderboardCellData&> callback) { clickCallback = std::move(callback); }

protected:
    void InitializeWidget() override;
    void OnEnabled() override;
    void OnDataUpdated() override;
    virtual void OnClicked();

private:
    void UpdateAnimator();

    engine::Ref<ui::LocalizedTextComponent> nameTxt, rankTxt, scoreTxt;
    engine::Ref<RankDeltaWidget> rankDeltaWidget;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::SceneObject> selfOverlay;  // visible on the local player's row
    bool fixedVariant = false;                     // true: does not alternate its background
    RankedCellRendererConfig config;
    engine::Callback<ALeaderboardCellData&> clickCallback;
};

// The first ranks are shown in cells of their own, the others in a list. Its first cells appear one after the other.
class BaseLeaderboardWidget
    : public ui::DynamicListWidget<std::shared_ptr<ALeaderboardCellData>, BaseLeaderboardListCellRenderer> {
public:
    static void Describe(engine::Description<BaseLeaderboardWidget>& d);

    void SetScores(Scoring& scoring);
    void ShowLoading();
    void ShowFailure();  // the entries could not be loaded

    std::ptrdiff_t EntryCount() const { return std::ssize(rows); }
    const std::string& GetLastSelected() const { return lastSelected; }  // the tag of the row, or empty
    void ClearSelection();
    // Scrolls as soon as the rows are loaded. Does not scroll if the tag is not in the list.
    void SelectAndScrollTo(const std::string& tag, const ui::ScrollParams& params);

protected:
    void InitializeWidget() override;
    void OnEnabled() override { FinishList(); }
    void OnRendererCreated(BaseLeaderboardListCellRenderer& renderer) override;
    void OnRendererReleased(BaseLeaderboardListCellRenderer& renderer) override { renderer.SetClickCallback(nullptr); }

    // Updates the local player's own row. Returns true if the rows must be sorted again.
    virtual bool UpdateSelf(Scoring&) { return false; }

private:
    void OnEntrySelected(ALeaderboardCellData& row) { lastSelected = row.Tag(); }
    void ShowOverlays(bool isLoading, int entryCount);
    engine::Routine BuildList();
    void FinishList();

    engine::Ref<engine::SceneObject> loadingGameObject, noEntriesGameObject, failureGameObject, listContainer;
    engine::Ref<engine::SceneObject> allOnTopGameObject;  // shown when the first ranks hold everybody
    engine::Ref<engine::SceneObject> topRankSeparator;    // shown below at least three ranks
    std::vector<engine::Ref<BaseLeaderboardListCellRenderer>> topRanks;
    float cellDelay = 0.05f;  // in seconds; 0 shows all cells at once
    int cellsToDelay = 10;
    bool animateOnReopen = true;

    LeaderboardRows rows;        // all rows
    LeaderboardRows listedRows;  // the rows below the first ranks
    std::string lastSelected;
    std::optional<ui::ScrollParams> pendingScroll;  // to the last selected row
    engine::RoutineHandle listBuilder;
    bool wasViewed = false;
};

// Requests leaderboards and shows them on its widget, one at a time.
class ALeaderboardWidgetController : public ui::AWidgetController<BaseLeaderboardWidget> {
public:
    static void Describe(engine::Description<ALeaderboardWidgetController>& d);

    void SetBoards(std::vector<player::ELeaderboardType> boardTypes) { boards = std::move(boardTypes); }
    void RequestLeaderboard(player::ELeaderboardType boardType);  // shows it as soon as it is loaded
    void SelectEntry(const std::string& tag, float duration);     // scrolls there; an empty tag clears the selection

protected:
    void RegisterAtWidget(BaseLeaderboardWidget& widget) override;

    virtual bool IsUpToDate(const Scoring& scoring) const { return scoring.Complete(); }
    virtual std::string Country(player::ELeaderboardType) const { return ""; }

    // The subclass calls these for every answer of the backend, also for requests that others have sent.
    void OnReceived(player::ELeaderboardType boardType, LeaderboardRows rows);
    void OnFailed(player::ELeaderboardType boardType, bool hasTimedOut);

private:
    bool IsBoardHandled(player::ELeaderboardType boardType) const { return std::ranges::count(boards, boardType) > 0; }
    bool EndRequest(player::ELeaderboardType boardType);
    void InvalidateScorings();
    void OnUserUpdated(const player::User&) { InvalidateScorings(); }
    void OnSeasonEnded(const std::shared_ptr<meta::Event>&) { InvalidateScorings(); }

    int highscoreEntries = 100;
    std::vector<player::ELeaderboardType> boards;
    player::ELeaderboardType wanted = player::ELeaderboardType::None;  // the one that the player wants to see
    bool isLoading = false;                                            // the wanted one is not shown yet
    // The running request; there is only one at a time.
    player::ELeaderboardType requested = player::ELeaderboardType::None;
};

}
