#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "social/rankings/leaderboard_model.h"
#include "ui/dialogs/adialog.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {
class ListOriginButton;
}

namespace quintara::social {

class ALeaderboardWidgetController;
class ClanLeaderboardWidgetController;
class PlayerLeaderboardWidgetController;

// A button that selects a leaderboard.
class LeaderboardButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<LeaderboardButton>& d);

    player::ELeaderboardType Leaderboard() const { return leaderboard; }
    void SetSelected(bool isSelected);

private:
    player::ELeaderboardType leaderboard = player::ELeaderboardType::None;
    engine::Ref<engine::Animator> animator;
};

// The leaderboards: the best players of the country, of the world and of all seasons, and the best clans.
class RankingDialog : public ui::ADialog {
public:
    // A leaderboard's button, and the objects that are shown while it is selected. Several leaderboards can share a
    // list.
    struct RankingType {
        static void Describe(engine::Description<RankingType>& d);

        engine::Ref<LeaderboardButton> button;
        engine::Ref<engine::SceneObject> leaderboard;
        std::vector<engine::Ref<engine::SceneObject>> visuals;
    };

    static void Describe(engine::Description<RankingDialog>& d);

    void SelectLeaderboard(player::ELeaderboardType leaderboard);

    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnBecomeVisible() override;

private:
    struct SerializedState {
        player::ELeaderboardType leaderboard;
        std::string lastSelected;  // the tag of the selected row
    };

    ALeaderboardWidgetController& ControllerOf(player::ELeaderboardType leaderboard) const;

    std::vector<RankingType> rankings;
    engine::Ref<PlayerLeaderboardWidgetController> playerLeaderboard;  // shows the country's and the world's
    engine::Ref<PlayerLeaderboardWidgetController> hallOfFame;
    engine::Ref<ClanLeaderboardWidgetController> clanLeaderboard;
    engine::Ref<meta::ListOriginButton> listOriginButton;
    player::ELeaderboardType currentSelection = player::ELeaderboardType::None;
};

}
