/*
 * Declares the category that presents large packs page by page. The overrides receive packages
 * from the base class and keep one entry for each that can be displayed. The buttons and the page
 * selector work on the focused entry, so the private methods share just the list and the focus.
 */
#pragma once

#include "meta/shop/packages/spellbook_details_dialog.h"
#include "meta/shop/packs/shop_category_widget.h"
#include "meta/shop/shop_slot_widget.h"
#include "meta/widgets/page_selector_widget.h"

namespace quintara::meta {

// Shows the large packs of an area, one at a time. The button buys the visible one.
class AreaPackCategoryWidget : public ShopCategoryWidget {
public:
    static void Describe(engine::Description<AreaPackCategoryWidget>& d);

    // The packs share one container, so it makes no difference which package is asked for.
    engine::Transform* GetPackageAnchor(const ShopPackage&) const override { return packContainer.Get(); }
    const SharedPackage& FocusedPackage() const { return focused; }  // null if there is none

protected:
    void InitializeWidget() override;
    void AddPackageImpl(const SharedPackage& package) override;
    void UpdatePackageImpl(const SharedPackage& package) override;
    void RemovePackageImpl(const SharedPackage& package) override;
    void Relayout() override { tooltipWidget->Hide(true); }
    // Ignores the flag, so the tooltip closes whichever way the visibility changes.
    void UpdateVisibility(bool) override { tooltipWidget->Hide(true); }
    void FocusPackageImpl(const SharedPackage& package, bool highlight) override;
    void UpdatePackageOrderImpl() override;

private:
    struct Entry {
        SharedPackage package;
        engine::Ref<IShopPackElement> element;
    };

    void OnPurchaseCountChanged(int before, int now);
    void FocusIndex(int index);
    void Buy();
    void OnShowTooltip();

    const ShopPackElementBuilder* packBuilder = nullptr;
    engine::Ref<ui::BaseButton> button;
    engine::Ref<engine::Transform> packContainer;
    engine::Ref<PageSelectorWidget> pageSelector;
    engine::Ref<SpellbookInfoWidget> tooltipWidget;  // shows the pack's spell points
    engine::Ref<ui::BaseButton> tooltipBtn;
    engine::Ref<HighlightWidget> highlightWidget;
    engine::Ref<ShopPackLifetimerWidget> lifeTimeWidget;

    std::vector<Entry> entries;  // in the order of the pages
    // Null or the package of one of the entries. RemovePackageImpl clears it when its entry goes.
    SharedPackage focused;
};

}
