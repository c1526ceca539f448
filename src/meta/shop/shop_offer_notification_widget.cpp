/*
 * Drives the badge's animator and button, and remembers the visibility so that it can be restored
 * when the object is enabled again.
 */
#include "meta/shop/shop_offer_notification_widget.h"

#include "engine/random.h"

namespace quintara::meta {

void ShopOfferNotificationWidget::Describe(engine::Description<ShopOfferNotificationWidget>& d) {
    using D = ShopOfferNotificationWidget;
    d.Base<AWidget>().Fields<&D::animator, &D::button, &D::raycastTarget>();
}

void ShopOfferNotificationWidget::InitializeWidget() {
    // The callback is read at the click, so it can be set or replaced after initialization, but
    // must be set before the first click.
    button->OnClick.Add(engine::Bind(this, [this] { clickCallback(); }));
}

void ShopOfferNotificationWidget::SetVisible(bool visible, bool randomizeIdle) {
    isVisible = visible;
    animator->SetBool("IsVisible", visible);
    if (visible && randomizeIdle) animator->Play("Idle", 0, engine::The<engine::Random>().Float(0, 1));
    // Advancing by no time applies the new state at once.
    animator->Advance(0);
}

void ShopOfferNotificationWidget::PlayShow() {
    SetVisible(true, false);
    animator->SetTrigger("Show");
    animator->Advance(0);
}

void ShopOfferNotificationWidget::SetInteractable(bool isInteractable) {
    button->SetInteractable(isInteractable);
    raycastTarget->SetTouchTarget(isInteractable);
}

}
