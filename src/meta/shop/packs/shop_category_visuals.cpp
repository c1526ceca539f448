#include "meta/shop/packs/shop_category_visuals.h"

#include "meta/events/event_service.h"
#include "meta/shop/shop_signals.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

void ShopCategoryVisualsWidget::Describe(engine::Description<ShopCategoryVisualsWidget>& d) {
    using D = ShopCategoryVisualsWidget;
    d.Base<Component>().Fields<&D::container>().OptionalFields<&D::requiredShopCategory>();
}

// By now the shop tab listens, too, and so it has updated the category before this one looks.
void ShopCategoryVisualsWidget::OnStarted() {
    Refresh();
    GetSignal<UpdateShopPackagesSignal>().AddListener(engine::Bind<&ShopCategoryVisualsWidget::Refresh>(this));
    GetSignal<EventsUpdatedSignal>().AddListener(engine::Bind<&ShopCategoryVisualsWidget::Refresh>(this));
}

void ShopCategoryVisualsWidget::Refresh() {
    container->SetActive(!requiredShopCategory || requiredShopCategory->IsActive());
}

}
