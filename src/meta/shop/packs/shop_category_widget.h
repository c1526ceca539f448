#pragma once

#include "engine/event.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout/layout_groups.h"
#include "meta/shop/packages/shop_packages.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A part of the shop tab that shows the packages of one category. This class holds the list, and its subclasses show
// it. Nothing is drawn while it is out of view.
class ShopCategoryWidget : public ui::AWidget {
public:
    struct View {
        static void Describe(engine::Description<View>& d);

        engine::Ref<engine::Transform> transform;
        engine::Edges padding;                  // enlarges the area in which the category counts as visible
        engine::Ref<engine::Transform> anchor;  // the position to which the shop scrolls
    };

    static void Describe(engine::Description<ShopCategoryWidget>& d);

    player::EShopPackageCategory Category() const { return category; }
    const View& GetView() const { return view; }
    const std::vector<SharedPackage>& GetPackages() const { return packageList; }  // in the order of the catalogue
    SharedPackage Find(const ShopPackage& package) const;                          // or null
    bool HasPackage(const ShopPackage& package) const { return Find(package) != nullptr; }

    void AddPackage(const SharedPackage& package);  // updates it if it is known
    void RemovePackage(const SharedPackage& package);
    void UpdatePackageOrder();  // by descending priority
    void FocusPackage(const ShopPackage& package, bool highlight);
    void SetVisible(bool visible);
    bool IsVisible() const { return isVisible; }
    void UpdateLayout();  // hides a category without packages

    virtual engine::Transform* GetPackageAnchor(const ShopPackage& package) const = 0;  // null if it is not shown

    engine::Event<bool> OnVisibilityChanged;

protected:
    virtual void AddPackageImpl(const SharedPackage& package) = 0;
    virtual void UpdatePackageImpl(const SharedPackage&) {}
    virtual void RemovePackageImpl(const SharedPackage& package) = 0;
    virtual void Relayout() {}
    virtual void UpdateVisibility(bool) {}
    virtual void FocusPackageImpl(const SharedPackage& package, bool highlight) = 0;
    virtual void UpdatePackageOrderImpl() {}

private:
    player::EShopPackageCategory category = player::EShopPackageCategory::Specials;
    View view;
    engine::Ref<engine::CanvasGroup> canvasGroup;

    bool isVisible = false;
    std::vector<SharedPackage> packageList;
};

}
