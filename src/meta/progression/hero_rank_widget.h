#pragma once

#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Shows the rank of a hero (template widgets/hero_rank).
class HeroRankWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroRankWidget>& d);
    void SetRankingValue(int rank);

private:
    engine::Ref<ui::LocalizedTextComponent> rankTxt;
};

}
