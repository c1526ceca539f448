#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "meta/widgets/buttons.h"
#include "replays/recent_match_display_controller.h"
#include "replays/replay_storage_service.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {
struct ReplayCellData;
class ReplayListWidget;
}
namespace quintara::ui {
class ToggleWidget;
}

namespace quintara::replays {

// A button for a category of matches. It has the same animator as the buttons of a leaderboard.
class TvCategoryButton : public meta::LabelButton {
public:
    static void Describe(engine::Description<TvCategoryButton>& d);
    void SetSelected(bool value);

protected:
    void OnEnabled() override { SetSelected(isSelected); }  // an animator loses its parameters when it is disabled

private:
    engine::Ref<engine::Animator> animator;
    bool isSelected = false;
};

// Lists the matches that can be watched. Without a context, it opens on the tab that was shown last.
class QuintaraTvDialog : public ui::ADialog {
public:
    enum class ETabs { Recent, Popular, Own, Friends };

    struct Context : ui::DialogContext<QuintaraTvDialog> {
        explicit Context(ETabs tab, std::string focusedMatchId = "")
            : tab(tab),
              focusedMatchId(std::move(focusedMatchId)) {}

        ETabs tab;
        std::string focusedMatchId;  // the match to scroll to, or empty
    };

    static void Describe(engine::Description<QuintaraTvDialog>& d);

    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void ListenToSignals(bool isListening);
    void ShowContext();
    void SetTab(ETabs tab);
    void UpdateSpoiler();
    void UpdateMatchList(bool showAll);
    ReplayStorageService::Matches GetMatches() const;

    void OnReplayClicked(const meta::ReplayCellData& cell);
    void OnSpoilerToggled(bool isEnabled);
    void OnRecentMatchesUpdated() { OnMatchesUpdated(ETabs::Recent); }
    void OnPopularMatchesUpdated() { OnMatchesUpdated(ETabs::Popular); }
    void OnFriendMatchesUpdated() { OnMatchesUpdated(ETabs::Friends); }
    void OnMatchesUpdated(ETabs tab);
    void OnReplayResultShown(const std::string& matchId);

    std::vector<engine::Ref<TvCategoryButton>> categoryButtons;  // indexed by `ETabs`
    engine::Ref<meta::ReplayListWidget> replayList;
    engine::Ref<ui::ToggleWidget> spoilerToggle;
    engine::Ref<engine::SceneObject> spoilerContainer;

    ETabs currentTab = ETabs::Recent;
    std::optional<RecentMatchDisplayController> recentMatches;
};

}
