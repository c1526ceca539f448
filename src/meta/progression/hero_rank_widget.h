#pragma once

#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

class HeroRankWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroRankWidget>& d) {
        d.Base<AWidget>().Fields<&HeroRankWidget::rankTxt>();
    }
    void SetRankingValue(int rank) { rankTxt->SetText(ui::LocalizedNumber(rank)); }

private:
    engine::Ref<ui::LocalizedTextComponent> rankTxt;
};

}
