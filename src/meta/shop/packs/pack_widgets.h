#pragma once

#include <memory>
#include <string>

#include "app/assets/asset_reference.h"
#include "engine/ui/image.h"
#include "meta/shop/packages/shop_packages.h"
#include "meta/widgets/buttons.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {
class RectangularUIGradient;
}

namespace quintara::meta {

class AsyncImage;
class AsyncTransform;
class CooldownWidget;

// The base of widgets that show a part of a package's state.
class APackageStateWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<APackageStateWidget>& d) { d.Base<AWidget>(); }

protected:
    void Watch(ShopPackageState* newState);  // replaces the previous state; null: none
    const engine::Ref<ShopPackageState>& PackageState() const { return state; }

    // Called by `Watch`, when the state changes, and each second during its countdowns. The state is never null here.
    virtual void Refresh() = 0;

private:
    void OnChanged() {
        if (state) Refresh();
    }
    void OnCountdown(engine::TimeSpan) { OnChanged(); }
    template<class T> void OnValue(T, T) { OnChanged(); }

    engine::Ref<ShopPackageState> state;
};

// Shows the price of a package while it can be bought.
class PriceTagWidget : public APackageStateWidget {
public:
    static void Describe(engine::Description<PriceTagWidget>& d);

    void SetState(ShopPackageState& newState) { Watch(&newState); }
    void SetPrice(const player::ShopPackageCost& cost);
    void SetVisible(bool visible);
    void Relayout();

protected:
    void Refresh() override;

private:
    engine::Ref<ui::LocalizedTextComponent> priceText;
    engine::Ref<engine::Transform> iconContainer;
    engine::Ref<engine::Image> icon;
    engine::Sprite adIcon;
    // Used if the price has no currency.
    engine::Color baseColor{1, 1, 1, 1};
    const engine::Material* baseMaterial = nullptr;

    bool useCurrencyDefaults = true;  // false: text and icon keep their authored look
    engine::Ref<toolbox::UILayouter> layouter;
};

// The button in a package's details that buys it.
class ShopCostButton : public LabelWithCurrencyButton {
public:
    static void Describe(engine::Description<ShopCostButton>& d) { d.Base<LabelWithCurrencyButton>(); }

    void SetCost(const player::ShopPackageCost& cost);
    void OverrideFreeText(ui::SharedText text) { freeText = std::move(text); }

protected:
    void InitializeWidget() override;

private:
    ui::SharedText freeText = ui::LocalizedText("label_shop_price_free");
};

// Shows the contents of a package: a sprite, or an object below the anchor. An optional cover lies behind it.
class ShopPackItemWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ShopPackItemWidget>& d);

    engine::Transform& Anchor() const;  // create an item below it, and then pass the item to `SetItem`

    // Replaces the previous item. An empty sprite shows nothing.
    void SetItem(engine::SceneObject& item, engine::Sprite coverSprite = {});
    void SetItem(engine::Sprite item, engine::Sprite coverSprite = {});
    void SetItemAsync(const std::string& name, const app::AssetReference& item);

    void SetCover(engine::Sprite sprite);
    void SetCoverAsync(const app::AssetReference& sprite);  // an empty reference shows none

    void Clear();
    void Relayout();

protected:
    void InitializeWidget() override { Clear(); }

private:
    void DestroyItems(const engine::SceneObject* except = nullptr);
    void ShowCover(bool visible);

    engine::Ref<engine::SceneObject> coverSpacer;
    engine::Ref<AsyncImage> cover;
    engine::Ref<toolbox::UILayouter> layouter;
    engine::Ref<engine::Image> itemImage;
    engine::Ref<AsyncTransform> itemAnchor;
};

// Name, short text, badge and remaining time of a package. Badge and countdown are only shown if the package can be
// bought when `Setup` is called, and disappear when it expires.
class ShopPackDescriptionWidget : public APackageStateWidget {
public:
    static void Describe(engine::Description<ShopPackDescriptionWidget>& d);

    void Setup(const player::ShopPackageDescription& description, ShopPackageState& newState);

    // Null hides the text.
    void SetNameText(ui::SharedText text);
    void SetDescText(ui::SharedText text);
    void SetBadgeText(ui::SharedText text);

    void SetUnlock(bool hasUnlock);  // shows that the purchase unlocks something
    void SetNameColor(engine::Color color);
    void SetTimer(ShopPackageState* newState);
    void RemoveTimer() { SetTimer(nullptr); }
    void Relayout();

protected:
    void InitializeWidget() override;
    void Refresh() override;

private:
    engine::Ref<toolbox::UILayouter> layouter;
    engine::Ref<ui::LocalizedTextComponent> offerInfo, offerName, offerBadge, offerTimer;
    engine::Ref<engine::SceneObject> offerInfoParent, offerNameParent, offerBadgeParent, offerTimerParent, unlockIcon;
    std::shared_ptr<ui::LocalizedTimerWithUnits> localizedTimer =
        std::make_shared<ui::LocalizedTimerWithUnits>(engine::TimeSpan(), 2);
};

// An overlay for a package that is locked, sold out or on cooldown.
class ShopPackStateWidget : public APackageStateWidget {
public:
    static void Describe(engine::Description<ShopPackStateWidget>& d);

    void Setup(ShopPackage& package);

protected:
    void InitializeWidget() override { Show(EPackageState::Purchaseable); }
    void Refresh() override;

private:
    void Show(EPackageState packageState);

    engine::Ref<engine::SceneObject> cooldownParent, unavailableParent, lockedParent;
    engine::Ref<ui::LocalizedTextComponent> cooldownText, lockedText;
    std::shared_ptr<ui::LocalizedTimerWithUnits> localizedTimer =
        std::make_shared<ui::LocalizedTimerWithUnits>(engine::TimeSpan(), 2);
};

// The remaining time of the package that a screen currently shows. Its CooldownWidget formats the text.
class ShopPackLifetimerWidget : public APackageStateWidget {
public:
    static void Describe(engine::Description<ShopPackLifetimerWidget>& d);

    CooldownWidget& Countdown() const { return *cooldownWidget; }
    void SetState(ShopPackageState* newState) { Watch(newState); }  // null keeps the last text

protected:
    void Refresh() override;

private:
    engine::Ref<CooldownWidget> cooldownWidget;
    engine::Ref<engine::SceneObject> visuals;  // shown during the countdown
};

// The picture of an event pass in the colours of its season.
class ShopPackEventPassWidget : public engine::Component {
public:
    static void Describe(engine::Description<ShopPackEventPassWidget>& d);
    void SetColor(engine::Color primary, engine::Color secondary);

private:
    engine::Ref<engine::Graphic> glow;
    engine::Ref<ui::RectangularUIGradient> gradient;
};

}
