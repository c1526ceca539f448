/*
 * Opens the event pass dialog with this category's packages on a tap, and words the tile by
 * whether the player already has a pass. The text is refreshed on package changes and on
 * EventPassChangedSignal.
 */
#include "meta/shop/packs/event_pass_category_widget.h"

#include "meta/events/event_pass_service.h"
#include "meta/shop/event_pass_shop_dialog.h"

namespace quintara::meta {

void EventPassCategoryWidget::Describe(engine::Description<EventPassCategoryWidget>& d) {
    using D = EventPassCategoryWidget;
    d.Base<ShopCategoryWidget>().Fields<&D::clickArea, &D::highlightWidget, &D::costTxt>();
}

void EventPassCategoryWidget::InitializeWidget() {
    clickArea->OnClick.Add(engine::Bind<&EventPassCategoryWidget::OnClicked>(this));
    // The signal's bool is not used, since `UpdateText` reads the current state from the service.
    core::GlobalContext::GetSignal<EventPassChangedSignal>().AddListener(
        engine::Bind(this, [this](bool) { UpdateText(); }));
}

void EventPassCategoryWidget::FocusPackageImpl(const SharedPackage&, bool highlight) {
    if (highlight) highlightWidget->Highlight();
}

void EventPassCategoryWidget::OnClicked() {
    ui::OpenDialog<EventPassShopDialog>(std::make_shared<EventPassShopContext>(GetPackages()));
}

void EventPassCategoryWidget::UpdateText() {
    const bool hasPass = core::GlobalContext::GetService<EventPassService>()->HasPass();
    costTxt->SetKey(hasPass ? "label_extendEventPass_shopTabPanel" : "label_unlockEventPass_shopTabPanel");
}

}
