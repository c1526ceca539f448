#include "meta/shop/packs/shop_category_visuals.h"

#include "core/messaging/global_context.h"
#include "meta/events/event_service.h"
#include "meta/shop/shop_signals.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

void ShopCategoryVisualsWidget::Describe(engine::Description<ShopCategoryVisualsWidget>& d) {
    using D = ShopCategoryVisualsWidget;
    d.Base<Component>().Fields<&D::container>().OptionalFields<&D::requiredShopCategory>();
}

// Registers in `OnStarted`, after the shop tab, so that the tab has updated the category before `Refresh` checks it.
void ShopCategoryVisualsWidget::OnStarted() {
    Refresh();
    GetSignal<UpdateShopPackagesSignal>().AddListener(engine::Bind<&ShopCategoryVisualsWidget::Refresh>(this));
    GetSignal<EventsUpdatedSignal>().AddListener(engine::Bind<&ShopCategoryVisualsWidget::Refresh>(this));
}

void ShopCategoryVisualsWidget::Refresh() {
    container->SetActive(!requiredShopCategory || requiredShopCategory->IsActive());
}

}
