/*
 * Declares a shop category that shows no element per package: adding, updating or removing one
 * just refreshes the tile's text.
 */
#pragma once

#include "meta/shop/packs/shop_category_widget.h"
#include "meta/shop/shop_slot_widget.h"

namespace quintara::meta {

// A single tile for all event passes. A tap opens EventPassShopDialog.
class EventPassCategoryWidget : public ShopCategoryWidget {
public:
    static void Describe(engine::Description<EventPassCategoryWidget>& d);

    // No package has a place of its own in this tile, so callers must be prepared for null.
    engine::Transform* GetPackageAnchor(const ShopPackage&) const override { return nullptr; }

protected:
    void InitializeWidget() override;
    void AddPackageImpl(const SharedPackage&) override { UpdateText(); }
    void UpdatePackageImpl(const SharedPackage&) override { UpdateText(); }
    void RemovePackageImpl(const SharedPackage&) override { UpdateText(); }
    void FocusPackageImpl(const SharedPackage& package, bool highlight) override;

private:
    void OnClicked();
    void UpdateText();

    engine::Ref<engine::Button> clickArea;
    engine::Ref<HighlightWidget> highlightWidget;
    engine::Ref<ui::LocalizedTextComponent> costTxt;
};

}
