/*
 * Draws one match of a replay list, seen from the player on the left. OnDataApplied fills in what
 * depends on the match and remembers the result; OnDataUpdated then turns that result and the
 * state of the cell into visuals and animations, so the data must be applied first. The state
 * lives in the shared ReplayCellData and not in the renderer.
 */
#include "meta/profile/replay_list_cell.h"

#include "match/modes/game_mode.h"
#include "meta/profile/player_information_widget.h"
#include "meta/progression/hero_rank_widget.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "replays/replay_player_utils.h"
#include "social/clans/clan_icon_widget.h"

namespace quintara::meta {

void ReplayListCellPlayerWidget::Describe(engine::Description<ReplayListCellPlayerWidget>& d) {
    using D = ReplayListCellPlayerWidget;
    d.Base<AWidget>()
        .Fields<&D::information, &D::playerNameTxt, &D::heroNameTxt, &D::subtitleTxt, &D::rankTxt,
                &D::clanIconWidget>();
}

void ReplayListCellPlayerWidget::SetPlayer(const player::MatchPlayerData& player, match::EMatchTypes matchType) {
    using namespace replays;
    information->SetPlayer(player);
    playerNameTxt->SetText(ReplayPlayerUtils::GetPlayerName(player));
    heroNameTxt->SetText(ReplayPlayerUtils::GetHeroName(player));
    subtitleTxt->SetText(ReplayPlayerUtils::GetSubtitle(player, matchType));
    rankTxt->SetRankingValue(ReplayPlayerUtils::GetRank(player));
    // The icon has to be cleared explicitly, or a player without a clan would keep the icon of the
    // player shown before.
    player.clanInfo.hasClan ? clanIconWidget->SetIcon(player.clanInfo.icon) : clanIconWidget->ClearIcon();
}

// Clears only the information widget; the texts, the rank and the clan icon are overwritten by the
// next SetPlayer.
void ReplayListCellPlayerWidget::Clear() { information->Clear(); }

void ReplayListCellRenderer::Describe(engine::Description<ReplayListCellRenderer>& d) {
    using D = ReplayListCellRenderer;
    d.Base<DynamicCellRenderer<ReplayCellData>>()
        .Fields<&D::animator, &D::gameModeTxt, &D::detailsTxt, &D::left, &D::right, &D::localPlayerVisuals>()
        .Fields<&D::noResultVisuals, &D::victoryVisuals, &D::drawVisuals, &D::defeatVisuals>();
}

void ReplayListCellRenderer::OnPointerClick(const engine::Pointer&) {
    if (Data()) clickCallback(*Data());
}

void ReplayListCellRenderer::OnDataApplied(ReplayCellData& cell) {
    // The age is worked out once, when the data is applied, and doesn't advance while the cell
    // stays on the screen. The start time is in UTC, so the current time must be too.
    const engine::DateTime now = engine::The<engine::Clock>().UtcNow();
    detailsTxt->SetText(ui::LocalizationUtils::LocalizeAge(cell.match->startTimeUTC, now));
    const match::EMatchTypes type = cell.match->matchType;
    // Emptied first, because a PvP match gets no mode name and would otherwise show the one of the
    // previous match.
    gameModeTxt->SetText(ui::EmptyText());
    if (type != match::EMatchTypes::PvPMatch) {
        gameModeTxt->SetKey(player::Database().gameModeDatabase->GetGameModeNameKey(type));
    }
    // Either player can be null; that side is then not filled. Without a left player the result
    // counts as a draw.
    const auto [leftPlayer, rightPlayer] = cell.match->GetPlayers(cell.targetPlayer);
    if (leftPlayer) left->SetPlayer(*leftPlayer, type);
    if (rightPlayer) right->SetPlayer(*rightPlayer, type);
    result = leftPlayer ? leftPlayer->result : match::EMatchResults::Draw;
    localPlayerVisuals->SetActive(cell.allowLocalPlayerOverlay && cell.match->GetPlayer(player::LocalUser().playerTag));
}

void ReplayListCellRenderer::OnDataUpdated() {
    using EState = ReplayCellData::EState;
    ReplayCellData& cell = *Data();
    animator->SetBool("IsVisible", cell.state != EState::Hidden);
    // Show and Shifted are used up here: after the trigger the state becomes Visible, so the next
    // update of the same cell doesn't play the animation again. Hidden stays until the state is
    // changed elsewhere.
    if (cell.state == EState::Show) animator->SetTrigger("Show");
    if (cell.state == EState::Shifted) animator->SetTrigger("Shift");
    if (cell.state != EState::Hidden) cell.state = EState::Visible;

    // At most one of the four is active. Without showResult it is noResultVisuals, whatever the
    // result; with showResult and a defeat it is defeatVisuals.
    noResultVisuals->SetActive(!cell.showResult);
    victoryVisuals->SetActive(cell.showResult && result == match::EMatchResults::Victory);
    drawVisuals->SetActive(cell.showResult && result == match::EMatchResults::Draw);
    defeatVisuals->SetActive(cell.showResult && result == match::EMatchResults::Defeat);
}

void ReplayListCellRenderer::OnDataReleased(ReplayCellData&) {
    left->Clear();
    right->Clear();
}

}
