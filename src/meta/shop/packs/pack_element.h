#pragma once

#include <optional>
#include <string>

#include "meta/shop/packs/pack_widgets.h"

namespace quintara::meta {

class ShopPackAnimationWidget;

// The view of one package in the shop. Its owner handles taps.
class IShopPackElement : public ui::AWidget {
public:
    static void Describe(engine::Description<IShopPackElement>& d) { d.Base<AWidget>(); }

    virtual void UpdatePackage() = 0;  // call it when the package's price may have changed
    virtual void SetParent(engine::SceneObject& parent, bool keepWorldPlace);
    virtual void Relayout() {}
    virtual ShopPackAnimationWidget* GetAnimator() const { return nullptr; }  // null if it has no animation
    void SetVisible(bool visible) { Object().SetActive(visible); }
    void Dispose() { engine::Destroy(&Object()); }
};

// Shows that several of a package can still be bought: it displays their number, and moves the element to make room for
// the cards behind it.
class ShopPackStackVisuals : public engine::Living {
public:
    static void Describe(engine::Description<ShopPackStackVisuals>& d);

    void SetStack(ShopPackageState& state);
    void UpdateBasePosition(engine::Transform& element, const engine::Transform* customAnchor = nullptr);
    void Unregister();

private:
    void UpdateCount(int before, int now);
    void UpdatePosition();

    engine::Ref<engine::SceneObject> stackVisuals;
    engine::Ref<ui::LocalizedTextComponent> stackCount;
    engine::Vector2 stackedPosition{-12, 12};
    std::optional<engine::Vector2> customOrigin;
    engine::Ref<engine::Transform> rectTransform;
    bool hasStack = false;
    engine::Ref<ShopPackageState> state;
};

// The standard view: a card with the item, its texts and its price. An IShopPackVisualsProvider fills it in.
class ShopPackElement : public IShopPackElement {
public:
    static void Describe(engine::Description<ShopPackElement>& d);

    void SetShopPackage(SharedPackage newPackage);  // null clears and hides the element
    void ClearShopPackage() { SetShopPackage(nullptr); }
    const SharedPackage& ShopPackage() const { return package; }
    void SetBackground(const std::string& templatePath);

    // Each is null if the template has no such part.
    PriceTagWidget* Price() const { return priceTag.Get(); }
    ShopPackDescriptionWidget* Description() const { return descriptionWidget.Get(); }
    ShopPackStateWidget* State() const { return stateWidget.Get(); }
    ShopPackItemWidget& Item() const { return *itemWidget; }
    engine::SceneObject& ItemAnchor() const { return itemWidget->Anchor().Object(); }
    ShopPackStackVisuals& StackVisuals() { return stackVisuals; }

    void UpdatePackage() override;
    void SetParent(engine::SceneObject& parent, bool keepWorldPlace) override;
    void Relayout() override;
    ShopPackAnimationWidget* GetAnimator() const override;

protected:
    void DestroyWidget() override { stackVisuals.Unregister(); }

private:
    engine::Ref<PriceTagWidget> priceTag;
    engine::Ref<ShopPackItemWidget> itemWidget;
    engine::Ref<ShopPackDescriptionWidget> descriptionWidget;
    engine::Ref<ShopPackAnimationWidget> animationWidget;
    engine::Ref<engine::SceneObject> backgroundContainer;
    engine::Ref<ShopPackStateWidget> stateWidget;
    ShopPackStackVisuals stackVisuals;
    SharedPackage package;
};

}
