/*
 * Fills the shared leaderboard list with players. An answer of the backend arrives through the
 * signal, each of its scores is wrapped in a `PlayerLeaderboardCellData`, and the rows go on to
 * `OnReceived`; an error goes to `OnFailed` instead. The widget keeps the local player's row in
 * step with his current score, and the cells add a hero and open a profile on a tap.
 */
#include "social/rankings/player_leaderboard.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/profile/show_player_profile.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::social {

using core::GlobalContext::GetSignal;

bool PlayerLeaderboardCellData::IsSelf() const { return Tag() == player::LocalUser().playerTag; }

void PlayerLeaderboardListCellRenderer::Describe(engine::Description<PlayerLeaderboardListCellRenderer>& d) {
    d.Base<BaseLeaderboardListCellRenderer>().OptionalFields<&PlayerLeaderboardListCellRenderer::heroAnchor>();
}

void PlayerLeaderboardListCellRenderer::OnDataUpdated() {
    BaseLeaderboardListCellRenderer::OnDataUpdated();
    if (!heroAnchor) return;
    // The player's hero may be unknown to this version of the game.
    const player::PlayerScore& score = *dynamic_cast<PlayerLeaderboardCellData&>(*Data()).playerScore;
    const auto* const hero = player::Database().characterDatabase.GetCharacter(score.heroDefinitionId);
    // A null skin is passed on for an unknown hero, because skipping the call would leave the hero
    // of an earlier row in the cell.
    heroAnchor->SetSkinUI("Leaderboard", hero ? hero->GetSkin(score.skinDefinitionId, true) : nullptr);
}

void PlayerLeaderboardListCellRenderer::OnClicked() {
    if (!Data()) return;
    // Copied before the base handles the click, so that the profile belongs to the tapped row even
    // if that handling changes the cell's data.
    const std::string tag = Data()->Tag();
    BaseLeaderboardListCellRenderer::OnClicked();
    meta::ShowPlayerProfile(tag);
}

// Compares only the score that this board ranks by. With rows of 900, 800 and 700 and no own row,
// a score of 650 changes nothing, while 700 adds a row, since a tie is enough. An empty list stays
// empty, as there is no last score to compare with.
bool PlayerLeaderboardWidget::UpdateSelf(Scoring& scoring) {
    const std::shared_ptr<player::Friend> user = player::LocalUser().friendObject;
    if (!user || scoring.rows.empty()) return false;
    const bool isHallOfFame = scoring.boardType == player::ELeaderboardType::HallOfFame;
    const auto score = PlayerLeaderboardCellData::ScoreOf(isHallOfFame);
    const int current = (user->score.*score).Value();

    const auto self = std::ranges::find_if(scoring.rows, &ALeaderboardCellData::IsSelf);
    if (self != scoring.rows.end()) {
        auto& shown = dynamic_cast<PlayerLeaderboardCellData&>(**self).playerScore.get()->*score;
        if (shown.Value() != current) shown.SetValue(current);
        // Sorting is requested even if the score was already right.
        return true;
    }
    if (current < scoring.rows.back()->Score()) return false;
    // The aliasing constructor makes the row point to the score inside the friend object while it
    // shares ownership of the whole object. The row thus keeps that object alive and shows later
    // changes of its score. It is appended at the end, and returning true has it sorted into
    // place.
    scoring.rows.push_back(std::make_shared<PlayerLeaderboardCellData>(
        std::shared_ptr<player::PlayerScore>(user, &user->score), isHallOfFame));
    return true;
}

void PlayerLeaderboardWidgetController::Describe(engine::Description<PlayerLeaderboardWidgetController>& d) {
    d.Base<ALeaderboardWidgetController>().Fields<&PlayerLeaderboardWidgetController::minScoreCount>();
}

void PlayerLeaderboardWidgetController::RegisterAtWidget(BaseLeaderboardWidget& widget) {
    ALeaderboardWidgetController::RegisterAtWidget(widget);
    // The signal also carries answers to requests that this controller did not send, so the
    // handler passes on the board type with every result.
    GetSignal<LeaderboardResponseSignal<player::PlayerScore>>().AddListener(
        engine::Bind<&PlayerLeaderboardWidgetController::OnReceiveLeaderboardResponse>(this));
}

std::string PlayerLeaderboardWidgetController::Country(player::ELeaderboardType boardType) const {
    // Only the local board is limited to a country; the others send an empty one.
    if (boardType != player::ELeaderboardType::Local) return "";
    const player::PlayerScore* const score = player::LocalUser().Score();
    if (score && !score->country.empty()) return score->country;
    core::Logger<PlayerLeaderboardWidgetController>().LogWarning(
        "Local leaderboard requested but user has no country set! Using US instead!");
    return "US";
}

void PlayerLeaderboardWidgetController::OnReceiveLeaderboardResponse(
    const LeaderboardResponse<player::PlayerScore>& response) {
    if (!response.Successful()) return OnFailed(response.boardType, response.hasTimedOut);
    LeaderboardRows rows;
    for (const auto& score : response.data) {
        // The flag is stored in each row because it decides which of the two scores `Score()`
        // reads.
        rows.push_back(std::make_shared<PlayerLeaderboardCellData>(
            score, response.boardType == player::ELeaderboardType::HallOfFame));
    }
    OnReceived(response.boardType, std::move(rows));
}

}
