/*
 * Fills the standard card from a package and places it, with an offset while several purchases are
 * left. `SetShopPackage` stores the package and prepares the widgets, and `UpdatePackage` then
 * writes the price and texts, so it has no effect before. The stack visuals follow the purchase
 * count by subscription, which must end before the element goes away; `DestroyWidget` sees to
 * that.
 */
#include "meta/shop/packs/pack_element.h"

#include "engine/assets.h"
#include "match/spells/owned_spell.h"
#include "meta/shop/packages/package_details_widgets.h"
#include "meta/shop/packs/pack_animation.h"

namespace quintara::meta {

// A spellbook is judged by its own overload. Spell points count if the player's entry for the
// spell is found and still locked; other contents give false.
static bool WillUnlockSpell(const ShopPackage& package) {
    if (const auto* const book = package.GetContext<SpellbookShopPackageContext>()) return WillUnlockSpell(*book);
    const auto* const points = package.GetContext<SpellpointShopPackageContext>();
    const match::SpellVO* const spell = points ? FindOwnSpell(*points) : nullptr;
    return spell && spell->IsLocked();
}

void IShopPackElement::SetParent(engine::SceneObject& parent, bool keepWorldPlace) {
    Object().SetParent(&parent, keepWorldPlace);
}

void ShopPackStackVisuals::Describe(engine::Description<ShopPackStackVisuals>& d) {
    using D = ShopPackStackVisuals;
    d.OptionalFields<&D::stackVisuals, &D::stackCount, &D::stackedPosition>();
}

void ShopPackStackVisuals::SetStack(ShopPackageState& newState) {
    // A reused element may still listen to the state of its previous package.
    Unregister();
    state = &newState;
    state->purchaseCount.Subscribe(engine::Bind<&ShopPackStackVisuals::UpdateCount>(this));
    // Shows the present count right away; `UpdateCount` ignores the old value, so 0 will do.
    UpdateCount(0, state->purchaseCount.Value());
}

void ShopPackStackVisuals::Unregister() {
    if (state) state->purchaseCount.Unsubscribe(engine::Bind<&ShopPackStackVisuals::UpdateCount>(this));
    state = nullptr;
}

void ShopPackStackVisuals::UpdateCount(int, int now) {
    hasStack = now > 1;
    if (stackVisuals) stackVisuals->SetActive(hasStack);
    if (stackCount) stackCount->SetText(hasStack ? ui::SharedText(ui::LocalizedNumber(now)) : ui::EmptyText());
    UpdatePosition();
}

void ShopPackStackVisuals::UpdateBasePosition(engine::Transform& element, const engine::Transform* customAnchor) {
    customOrigin.reset();
    if (customAnchor) customOrigin = customAnchor->AnchoredPosition();
    rectTransform = &element;
    UpdatePosition();
}

// Computes the place from the base each time, so repeated calls do not add up offsets. With the
// default offset (-12, 12), a stack with a custom origin at (100, 50) goes to (88, 62), and one
// without goes to (-12, 12, 0) in its parent.
void ShopPackStackVisuals::UpdatePosition() {
    if (!rectTransform) return;
    const engine::Vector2 offset = hasStack ? stackedPosition : engine::Vector2{};
    if (customOrigin) return rectTransform->SetAnchoredPosition(*customOrigin + offset);
    rectTransform->SetLocalPosition({offset.x, offset.y, 0});
}

void ShopPackElement::Describe(engine::Description<ShopPackElement>& d) {
    using D = ShopPackElement;
    d.Base<IShopPackElement>().Fields<&D::itemWidget, &D::descriptionWidget>();
    d.OptionalFields<&D::priceTag, &D::animationWidget, &D::backgroundContainer, &D::stateWidget, &D::stackVisuals>();
}

void ShopPackElement::SetShopPackage(SharedPackage newPackage) {
    package = std::move(newPackage);
    SetVisible(package != nullptr);
    // The other widgets keep their contents, as the element is hidden by now.
    if (!package) return itemWidget->Clear();
    itemWidget->Initialize();
    descriptionWidget->Initialize();
    if (stateWidget) stateWidget->Initialize();
}

void ShopPackElement::SetBackground(const std::string& templatePath) {
    if (!backgroundContainer) return;
    while (!backgroundContainer->Children().empty()) engine::Destroy(backgroundContainer->Children().back().get());
    engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(templatePath), backgroundContainer.Get());
}

void ShopPackElement::UpdatePackage() {
    if (!package) return;
    if (priceTag) priceTag->SetPrice(package->cost);
    descriptionWidget->SetDescText(GetContentsText(*package));
    descriptionWidget->SetUnlock(WillUnlockSpell(*package));
}

void ShopPackElement::SetParent(engine::SceneObject& parent, bool keepWorldPlace) {
    IShopPackElement::SetParent(parent, keepWorldPlace);
    // Also discards a custom anchor set earlier, so set such an anchor after this call.
    stackVisuals.UpdateBasePosition(GetTransform());
}

void ShopPackElement::Relayout() {
    itemWidget->Relayout();
    descriptionWidget->Relayout();
    if (priceTag) priceTag->Relayout();
    stackVisuals.UpdateBasePosition(GetTransform());
}

ShopPackAnimationWidget* ShopPackElement::GetAnimator() const { return animationWidget.Get(); }

}
