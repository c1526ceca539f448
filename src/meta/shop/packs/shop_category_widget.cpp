/*
 * Keeps the packages of one shop category in a list and passes each real change on to an Impl hook
 * that does the display work. The list is updated before the hook runs, so the hook sees the new
 * contents. Adding appends; UpdatePackageOrder then restores the order, and UpdateLayout shows or
 * hides the category.
 */
#include "meta/shop/packs/shop_category_widget.h"

#include <algorithm>

#include "toolbox/views/ui_layouter.h"

namespace quintara::meta {

void ShopCategoryWidget::View::Describe(engine::Description<View>& d) {
    d.Fields<&View::transform, &View::padding, &View::anchor>();
}

void ShopCategoryWidget::Describe(engine::Description<ShopCategoryWidget>& d) {
    using D = ShopCategoryWidget;
    d.Base<AWidget>().Fields<&D::category, &D::view, &D::canvasGroup>().Field<&D::OnVisibilityChanged>(
        "visibilityEvent");
}

// Compares addresses, not contents: an equal copy of a package is not found.
SharedPackage ShopCategoryWidget::Find(const ShopPackage& package) const {
    const auto found = std::ranges::find(packageList, &package, &SharedPackage::get);
    return found == packageList.end() ? nullptr : *found;
}

void ShopCategoryWidget::AddPackage(const SharedPackage& package) {
    if (HasPackage(*package)) return UpdatePackageImpl(package);
    packageList.push_back(package);
    AddPackageImpl(package);
}

void ShopCategoryWidget::RemovePackage(const SharedPackage& package) {
    if (std::erase(packageList, package) > 0) RemovePackageImpl(package);
}

void ShopCategoryWidget::UpdatePackageOrder() {
    // Highest priority first, and equal ones keep their order: 1, 5a, 5b becomes 5a, 5b, 1.
    const auto priority = [](const SharedPackage& package) { return package->state.priority; };
    if (std::ranges::is_sorted(packageList, std::greater{}, priority)) return;
    std::ranges::stable_sort(packageList, std::greater{}, priority);
    UpdatePackageOrderImpl();
}

void ShopCategoryWidget::FocusPackage(const ShopPackage& package, bool highlight) {
    if (const SharedPackage own = Find(package)) FocusPackageImpl(own, highlight);
}

void ShopCategoryWidget::SetVisible(bool visible) {
    // Stores the new value before the hooks run, so a repeated call with the same value does
    // nothing.
    if (std::exchange(isVisible, visible) == visible) return;
    toolbox::SetVisible(canvasGroup.Get(), visible);
    UpdateVisibility(visible);
    OnVisibilityChanged(visible);
}

void ShopCategoryWidget::UpdateLayout() {
    // Activation comes first, since the next line skips the layout of an inactive object.
    Object().SetActive(!packageList.empty());
    if (isVisible && Object().IsActiveInHierarchy()) Relayout();
}

}
