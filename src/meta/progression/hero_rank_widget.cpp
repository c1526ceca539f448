/*
 * Binds the rank label and fills it with the rank, formatted as a localized number.
 */
#include "meta/progression/hero_rank_widget.h"

namespace quintara::meta {

void HeroRankWidget::Describe(engine::Description<HeroRankWidget>& d) {
    d.Base<AWidget>().Fields<&HeroRankWidget::rankTxt>();
}

void HeroRankWidget::SetRankingValue(int rank) { rankTxt->SetText(ui::LocalizedNumber(rank)); }

}
