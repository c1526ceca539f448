#pragma once

#include "meta/shop/packs/category_pack_animator.h"
#include "meta/shop/packs/shop_category_widget.h"
#include "meta/widgets/page_selector_widget.h"

namespace quintara::meta {

// Shows its packages in slots, each of which is reserved for one placement.
class SlotCategoryWidget : public ShopCategoryWidget {
public:
    static void Describe(engine::Description<SlotCategoryWidget>& d);

    ShopSlotWidget* GetSlot(const ShopPackage& package) const;        // the slot that shows it, or null
    ShopSlotWidget* GetSlot(player::EShopPlacement placement) const;  // the first slot for it, or null
    engine::Transform* GetPackageAnchor(const ShopPackage& package) const override;

protected:
    void InitializeWidget() override;
    void AddPackageImpl(const SharedPackage& package) override;
    void UpdatePackageImpl(const SharedPackage& package) override;
    void RemovePackageImpl(const SharedPackage& package) override;
    void Relayout() override;
    void UpdateVisibility(bool visible) override;
    void FocusPackageImpl(const SharedPackage& package, bool highlight) override;

    virtual ShopSlotWidget* GetReservedSlot(const ShopPackage& package) const {
        return GetSlot(package.description.defaultShopPlacement);
    }

    std::vector<engine::Ref<ShopSlotWidget>> slots;
    const ShopPackElementBuilder* packBuilder = nullptr;
    engine::Ref<ShopCategoryPackAnimator> packAnimator;
};

// The free packs, and a slot for each ad offer.
class FreePackCategoryWidget : public SlotCategoryWidget {
public:
    static void Describe(engine::Description<FreePackCategoryWidget>& d) { d.Base<SlotCategoryWidget>(); }

protected:
    ShopSlotWidget* GetReservedSlot(const ShopPackage& package) const override;
};

// Shows as many packages as it has slots. Further packages are on further pages.
class PagedCategoryWidget : public SlotCategoryWidget {
public:
    static void Describe(engine::Description<PagedCategoryWidget>& d);

    int PageCount() const;
    engine::Transform* GetPackageAnchor(const ShopPackage& package) const override;
    void ShowPage(int page);

protected:
    void InitializeWidget() override;
    void AddPackageImpl(const SharedPackage& package) override;
    void RemovePackageImpl(const SharedPackage& package) override;
    void UpdateVisibility(bool visible) override;
    void FocusPackageImpl(const SharedPackage& package, bool highlight) override;
    void UpdatePackageOrderImpl() override;

private:
    int VisiblePacks() const;
    int FirstPackage(int page) const;  // its index in the list
    bool Shows(int page) const;        // false if packages have come or gone since it was filled
    void Fill(int firstPackage);
    void RevealRows();

    std::vector<engine::Ref<engine::SceneObject>> backgroundRows;  // each is shown if one of its slots is in use
    engine::Ref<PageSelectorWidget> pageSelector;
    int maxShowedRow = -1;
};

}
