/*
 * Fills the cells of a ranking list and picks a cell design by rank. RankingCellFactory registers
 * the available templates with their conditions, and the renderer writes name, rank and score into
 * its cell. A click travels from the cell's button through the callback that OnRendererCreated
 * installs to the widget's own callback.
 */
#include "meta/events/view/player_ranking_widget.h"

namespace quintara::meta {

using engine::Bind;
using engine::Description;

void PlayerRankingCellRenderer::Describe(Description<PlayerRankingCellRenderer>& d) {
    using D = PlayerRankingCellRenderer;
    d.Base<DynamicCellRenderer<const RankData>>()
        .Fields<&D::nameTxt>()
        .OptionalFields<&D::rankTxt, &D::scoreTxt, &D::localPlayerVisuals, &D::clickArea>();
}

void PlayerRankingCellRenderer::InitializeWidget() {
    if (!clickArea) return;
    clickArea->AddListener(Bind(this, [this] {
        // A cell without data ignores clicks.
        if (Data()) clickCallback(*Data());
    }));
}

void PlayerRankingCellRenderer::OnDataApplied(const RankData& data) {
    nameTxt->SetText(ui::PlayerText(data.name));
    if (rankTxt) rankTxt->SetText(ui::LocalizedNumber(data.rank));
    if (scoreTxt) scoreTxt->SetText(ui::LocalizedNumber(data.score));
    if (localPlayerVisuals) localPlayerVisuals->SetActive(data.isLocalPlayer);
}

void RankingCellFactory::Describe(Description<RankingCellFactory>& d) {
    using D = RankingCellFactory;
    d.Base<ConditionalCellFactory<const RankData>>()
        .OptionalFields<&D::firstPlace, &D::secondPlace, &D::thirdPlace, &D::odd, &D::unranked>();
}

void RankingCellFactory::OnCreated() {
    const auto add = [this](const engine::Ref<toolbox::DynamicCellRenderer<>>& cell, auto condition) {
        if (cell) RegisterTemplate(condition, cell, 20, 0);
    };
    // The conditions exclude one another, so no row fits two templates. Rank 5 gets the odd cell,
    // while rank 4 matches none and is left to the base factory, like a rank whose template is not
    // set.
    add(unranked, [](const RankData* data) { return data->rank == 0; });
    add(firstPlace, [](const RankData* data) { return data->rank == 1; });
    add(secondPlace, [](const RankData* data) { return data->rank == 2; });
    add(thirdPlace, [](const RankData* data) { return data->rank == 3; });
    add(odd, [](const RankData* data) { return data->rank > 3 && data->rank % 2 == 1; });
}

void PlayerRankingWidget::Describe(Description<PlayerRankingWidget>& d) {
    d.Base<DynamicListWidget<std::shared_ptr<const RankData>, PlayerRankingCellRenderer>>();
}

void PlayerRankingWidget::OnRendererCreated(PlayerRankingCellRenderer& renderer) {
    renderer.SetClickCallback(Bind<&PlayerRankingWidget::OnClicked>(this));
}

}
