/*
 * Declares the popup with the team's score and ranking. Its owner sets the click callback once,
 * then the team type, the progress and the members whenever the event changes.
 */
#pragma once

#include <string>

#include "meta/events/game_event_definition.h"
#include "meta/events/game_event_state.h"
#include "meta/events/view/player_ranking_widget.h"
#include "meta/widgets/popup_widget.h"

namespace quintara::social {
class ClanIconWidget;
}

namespace quintara::meta {

class ScoreWidget;

// Shows the team of a game event: the members sorted by score, then the friends or clan members who have not joined.
class EventTeamWidget : public PopupWidget {
public:
    static void Describe(engine::Description<EventTeamWidget>& d);

    void SetPlayerClickCallback(engine::Callback<const std::string&> callback);  // with the player's tag
    void SetTeamType(ETeamType type);
    void SetScoreSegmentsEnabled(bool value);
    void SetProgress(int level, int score, int requiredScore, bool eventFinished);
    // Uses the type from SetTeamType to find the players who have not joined, so call that first.
    void SetMembers(const std::string& localPlayerTag, const SerializedGameEventState& progress);
    // Empties the ranking only; the team type, the score and the clan header stay until they are
    // set again.
    void Clear() { rankingWidget->Clear(); }

protected:
    void InitializeWidget() override;

private:
    // The callback is called without a test, so it must be set before a row can be tapped.
    void OnMemberClicked(const RankData& member) { clickCallback(member.tag); }

    engine::Ref<PlayerRankingWidget> rankingWidget;
    engine::Ref<ScoreWidget> scoreWidget;
    engine::Ref<engine::SceneObject> clanHeader, noMembersVisuals;
    engine::Ref<ui::LocalizedTextComponent> clanNameTxt;
    engine::Ref<social::ClanIconWidget> iconWidget;

    // This initial value gives neither a clan header nor candidates.
    ETeamType teamType = ETeamType::PLAYER;
    engine::Callback<const std::string&> clickCallback;
};

}
