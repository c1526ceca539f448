#include "meta/profile/replay_list_cell.h"

#include "meta/profile/player_information_widget.h"
#include "player/game_state.h"

namespace quintara::meta {

void ReplayListCellRenderer::Describe(engine::Description<ReplayListCellRenderer>& d) {
    using D = ReplayListCellRenderer;
    d.Base<DynamicCellRenderer<ReplayCellData>>()
        .Fields<&D::animator, &D::detailsTxt, &D::left, &D::right, &D::localPlayerVisuals>()
        .Fields<&D::noResultVisuals, &D::victoryVisuals, &D::drawVisuals, &D::defeatVisuals>();
}

void ReplayListCellRenderer::OnPointerClick(const engine::Pointer&) {
    if (Data()) clickCallback(*Data());
}

void ReplayListCellRenderer::OnDataApplied(ReplayCellData& cell) {
    const engine::DateTime now = engine::The<engine::Clock>().UtcNow();
    detailsTxt->SetText(ui::LocalizationUtils::LocalizeAge(cell.match->startTimeUTC, now));
    const auto [leftPlayer, rightPlayer] = cell.match->GetPlayers(cell.targetPlayer);
    if (leftPlayer) left->SetPlayer(*leftPlayer);
    if (rightPlayer) right->SetPlayer(*rightPlayer);
    result = leftPlayer ? leftPlayer->result : match::EMatchResults::Draw;
    localPlayerVisuals->SetActive(cell.allowLocalPlayerOverlay && cell.match->GetPlayer(player::LocalUser().playerTag));
}

void ReplayListCellRenderer::OnDataUpdated() {
    using EState = ReplayCellData::EState;
    ReplayCellData& cell = *Data();
    animator->SetBool("IsVisible", cell.state != EState::Hidden);
    if (cell.state == EState::Show) animator->SetTrigger("Show");
    if (cell.state == EState::Shifted) animator->SetTrigger("Shift");
    if (cell.state != EState::Hidden) cell.state = EState::Visible;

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
