#pragma once

#include <memory>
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
class User;
}

// What the leaderboards of players and clans have in common.
namespace quintara::social {

class RankDeltaWidget;

// How a cell shows that its rank has changed.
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
    engine::Ref<engine::SceneObject> selfOverlay;  // on the local player's row
    bool fixedVariant = false;                     // keeps its look, where others alternate
    RankedCellRendererConfig config;
    engine::Callback<ALeaderboardCellData&> clickCallback;
};

// The first ranks stand in views of their own, and the others in a list, whose first cells appear one after the other.
class BaseLeaderboardWidget
    : public ui::DynamicListWidget<std::shared_ptr<ALeaderboardCellData>, BaseLeaderboardListCellRenderer> {
public:
    static void Describe(engine::Description<BaseLeaderboardWidget>& d);

    void SetScores(Scoring& scoring);
    void ShowLoading();
    void ShowFailure();  // the entries could not be loaded

    std::ptrdiff_t EntryCount() const { return std::ssize(rows); }
    std::shared_ptr<ALeaderboardCellData> GetLastSelected() const { return lastSelected; }
    void ClearSelection() { lastSelected = nullptr; }
    void ScrollTo(const std::string& tag, const ui::ScrollParams& params);  // nothing when it is not in the list

protected:
    void InitializeWidget() override;
    void OnEnabled() override { FinishList(); }
    void OnRendererCreated(BaseLeaderboardListCellRenderer& renderer) override;
    void OnRendererReleased(BaseLeaderboardListCellRenderer& renderer) override { renderer.SetClickCallback(nullptr); }

    // Brings the local player's own entry up to date, and says whether the rows must be sorted again.
    virtual bool UpdateSelf(Scoring&) { return false; }

private:
    void OnEntrySelected(ALeaderboardCellData& row);
    void ShowOverlays(bool isLoading, int entryCount);
    engine::Routine BuildList();
    void FinishList();

    engine::Ref<engine::SceneObject> loadingGameObject, noEntriesGameObject, failureGameObject, listContainer;
    engine::Ref<engine::SceneObject> allOnTopGameObject;  // shown when the first ranks hold everybody
    std::vector<engine::Ref<BaseLeaderboardListCellRenderer>> topRanks;
    float cellDelay = 0.05f;  // in seconds
    int cellsToDelay = 10;
    bool animateOnReopen = true;

    LeaderboardRows rows;        // all
    LeaderboardRows listedRows;  // those below the first ranks
    std::shared_ptr<ALeaderboardCellData> lastSelected;
    engine::RoutineHandle listBuilder;
    bool wasViewed = false;
};

// Asks for leaderboards and shows them on its widget. It can show several, one at a time.
class ALeaderboardWidgetController : public ui::AWidgetController<BaseLeaderboardWidget> {
public:
    static void Describe(engine::Description<ALeaderboardWidgetController>& d);

    void SetBoards(std::vector<ELeaderboardType> boardTypes) { boards = std::move(boardTypes); }
    void RequestLeaderboard(ELeaderboardType boardType);       // shows it when it is there
    void SelectEntry(const std::string& tag, float duration);  // scrolls to it in so many seconds; empty: to none

protected:
    void RegisterAtWidget(BaseLeaderboardWidget& widget) override;

    virtual bool IsUpToDate(const Scoring& scoring) const { return scoring.Complete(); }
    virtual std::string Country(ELeaderboardType) const { return ""; }

    // For the listener of the backend's answers, of which some were asked for by others.
    void OnReceived(ELeaderboardType boardType, LeaderboardRows rows);
    void OnFailed(ELeaderboardType boardType, bool hasTimedOut);

private:
    bool IsBoardHandled(ELeaderboardType boardType) const { return std::ranges::count(boards, boardType) > 0; }
    bool EndRequest(ELeaderboardType boardType);
    void InvalidateScorings();
    void OnUserUpdated(const player::User&) { InvalidateScorings(); }
    void OnSeasonEnded(const std::shared_ptr<meta::Event>&) { InvalidateScorings(); }

    int highscoreEntries = 100;
    std::vector<ELeaderboardType> boards;
    ELeaderboardType wanted = ELeaderboardType::None;     // the one that the player wants to see
    ELeaderboardType requested = ELeaderboardType::None;  // there is one request at a time
};

}
