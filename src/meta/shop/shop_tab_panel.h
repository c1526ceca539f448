#pragma once

#include "meta/menu/main_dialog_tab_panel.h"
#include "ui/widgets/scrolling.h"

namespace quintara::meta {

// What the main dialog asks of a tab that sells.
class ShopTabPanel : public MainDialogTabPanel {
public:
    EMainDialogTabs TabType() const override { return EMainDialogTabs::Shop; }

    virtual void FocusPackage(const ShopPackage& package, const ui::ScrollParams& params) = 0;
    virtual void ScrollToCategory(EShopPackageCategory category, const ui::ScrollParams& params) = 0;

    engine::Ref<engine::Transform> heroTabAttractionPivot;  // where bought items fly
};

}
