/*
 * Adapts the shared leaderboard list to players: the cell data presents a `PlayerScore` as a row,
 * while the cell, the widget and the controller override hooks of their bases. The controller
 * listens for responses and converts them into these rows, which the widget and its cells then
 * show.
 */
#pragma once

#include "social/rankings/leaderboard_list.h"
#include "social/rankings/leaderboard_service.h"

namespace quintara::meta {
class AsyncHeroAnchorUI;
}

namespace quintara::social {

// Reads tag, name and score through the shared `PlayerScore` on every call, so a change made there
// is visible in the row without an update.
struct PlayerLeaderboardCellData : ALeaderboardCellData {
    PlayerLeaderboardCellData(std::shared_ptr<player::PlayerScore> playerScore, bool hallOfFame)
        : playerScore(std::move(playerScore)),
          hallOfFame(hallOfFame) {}

    const std::string& Tag() const override { return playerScore->tag; }
    const std::string& Name() const override { return playerScore->name.Value(); }
    int Score() const override { return (playerScore.get()->*ScoreOf(hallOfFame)).Value(); }
    bool IsSelf() const override;

    // Returns a pointer to the member, not its value, so that the same choice serves `Score()` for
    // reading and `UpdateSelf` for writing.
    static app::Observable<int> player::PlayerScore::*ScoreOf(bool hallOfFame) {
        return hallOfFame ? &player::PlayerScore::hallOfFameScore : &player::PlayerScore::score;
    }

    // Must not be null: the accessors dereference it without a check.
    const std::shared_ptr<player::PlayerScore> playerScore;
    const bool hallOfFame;
};

// A tap opens the player's profile.
class PlayerLeaderboardListCellRenderer : public BaseLeaderboardListCellRenderer {
public:
    static void Describe(engine::Description<PlayerLeaderboardListCellRenderer>& d);

protected:
    void OnDataUpdated() override;
    void OnClicked() override;

private:
    engine::Ref<meta::AsyncHeroAnchorUI> heroAnchor;  // only in the cells of the first ranks
};

// Adds the local player as soon as his score is high enough, even if the backend's list does not contain him yet.
class PlayerLeaderboardWidget : public BaseLeaderboardWidget {
public:
    static void Describe(engine::Description<PlayerLeaderboardWidget>& d) { d.Base<BaseLeaderboardWidget>(); }

protected:
    bool UpdateSelf(Scoring& scoring) override;
};

class PlayerLeaderboardWidgetController : public ALeaderboardWidgetController {
public:
    static void Describe(engine::Description<PlayerLeaderboardWidgetController>& d);

protected:
    void RegisterAtWidget(BaseLeaderboardWidget& widget) override;
    // Stricter than the base, which accepts a single row: with the default of 3, three rows are
    // not enough and four are.
    bool IsUpToDate(const Scoring& scoring) const override { return std::ssize(scoring.rows) > minScoreCount; }
    std::string Country(player::ELeaderboardType boardType) const override;

private:
    void OnReceiveLeaderboardResponse(const LeaderboardResponse<player::PlayerScore>& response);

    int minScoreCount = 3;
};

}
