/*
 * Shows one shop package in a fixed slot, with an optional frame for highlighting. SetContent
 * empties the slot, gets an element from the builder and puts it into the container; Clear hands
 * the element back to the pool. The slot's object is switched on with a package and off without
 * one, and a tap passes the package to the callback.
 */
#include "meta/shop/shop_slot_widget.h"

namespace quintara::meta {

void HighlightWidget::Describe(engine::Description<HighlightWidget>& d) {
    d.Base<Component>().Fields<&HighlightWidget::animator>();
}

void HighlightWidget::Highlight() {
    Object().SetActive(true);
    animator->Play();
}

void HighlightWidget::StopHighlight() {
    animator->Stop();
    Object().SetActive(false);
}

void ShopSlotWidget::Describe(engine::Description<ShopSlotWidget>& d) {
    using D = ShopSlotWidget;
    d.Base<AWidget>().Fields<&D::placement, &D::button, &D::container>().OptionalFields<&D::highlightWidget>();
}

void ShopSlotWidget::InitializeWidget() {
    button->OnClick.Add(engine::Bind<&ShopSlotWidget::OnClicked>(this));
    StopHighlight();
    // Keeps the slot visible if it was filled before it was initialized.
    Object().SetActive(!IsEmpty());
}

void ShopSlotWidget::OnClicked() {
    if (package) clickCallback(package);
}

void ShopSlotWidget::SetContent(const SharedPackage& newPackage, const ShopPackElementBuilder& builder) {
    // Returns the old element to the pool before a new one is requested, and ends a highlight that
    // was meant for the old package.
    Clear();
    package = newPackage;
    Object().SetActive(true);
    // `GetProvider` never returns the provider for ad offers, so it is used directly.
    element = package->HasContext<AdOfferShopPackageContext>()
                  ? &builder.adOffer->Provide(package, builder.elementPool, *container)
                  : builder.Build(package, *container);
    if (!element) return;
    element->SetParent(*container, false);
    element->SetVisible(true);
    element->Relayout();
}

void ShopSlotWidget::Clear() {
    package = nullptr;
    if (element) ShopPackElementPool::Pool(element.Get());
    element = nullptr;
    StopHighlight();
    Object().SetActive(false);
}

void ShopSlotWidget::Highlight() {
    if (highlightWidget) highlightWidget->Highlight();
}

void ShopSlotWidget::StopHighlight() {
    if (highlightWidget) highlightWidget->StopHighlight();
}

void ShopSlotWidget::Relayout() {
    if (element) element->Relayout();
}

}
