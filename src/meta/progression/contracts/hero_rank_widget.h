/*
 * Shows a rank as a localized number in a single text; each new value replaces the text, and the
 * number itself is not kept.
 */
#pragma once

#include "ui/contracts/awidget.h"
#include "ui/contracts/localized_text_component.h"

namespace quintara::meta {

class HeroRankWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroRankWidget>& d) {
        /* The field name is given as a string, so renaming the member does not change it. */
        d.Base<AWidget>().Field<&HeroRankWidget::rankTxt>("rankTxt");
    }
    void SetRankingValue(int rank) { rankTxt->SetText(ui::LocalizedNumber(rank)); }

private:
    engine::Ref<ui::LocalizedTextComponent> rankTxt;
};

}
