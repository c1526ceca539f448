#pragma once

#include "meta/menu/main_dialog_tab_panel.h"
#include "meta/shop/packs/shop_category_widget.h"
#include "meta/widgets/particle_attractor_animator.h"
#include "player/currency.h"
#include "ui/widgets/scrolling.h"

namespace quintara::toolbox {
class UILayouter;
}
namespace quintara::ui {
class AAudioProvider;
class BadgeTabBarButton;
}

namespace quintara::meta {

class ShopHeaderWidget;

class ShopBecomesVisibleSignal : public engine::Signal<> {};

// The shop: a long page with a widget for each category. It fills the widgets from the catalogue, draws only the
// visible ones, and lets purchased items fly to their destination.
class ShopTabPanel : public MainDialogTabPanel {
public:
    static void Describe(engine::Description<ShopTabPanel>& d);

    EMainDialogTabs TabType() const override { return EMainDialogTabs::Shop; }

    // Returns the specials for a category without a widget of its own, and null if there is no widget for these either.
    ShopCategoryWidget* GetCategory(player::EShopPackageCategory category) const;
    void ScrollToCategory(player::EShopPackageCategory category, const ui::ScrollParams& params);
    void FocusPackage(const ShopPackage& package, const ui::ScrollParams& params);  // and highlights it
    engine::Transform* GetShopPackageAnchor(const ShopPackage& package) const;      // or null

    // While disabled, the shop does not change. The tutorial uses this when it points at a package.
    void SetContentUpdateEnabled(bool enabled);

    engine::Ref<engine::Transform> heroTabAttractionPivot;  // the target of purchased keys

protected:
    void InitializeWidget() override;
    void SetupTabBarButton(ui::TabBarButton& button) override;
    void OnBecomeVisible() override;
    void OnBecomeInvisible() override;
    void OnBecomeFocused() override;

private:
    void UpdateShopPackages();
    void UpdateLayout();
    void OnOrderUpdated();
    void UpdateVisibility();
    bool IsInView(const engine::Transform& target, engine::Edges margins = {}) const;

    void UpdateBadge(bool animate);
    void OnCollectablesChanged() { UpdateBadge(true); }

    void OnHighlightCategory(player::EShopPackageCategory category);
    void OnHighlightCurrency(player::ERewardType type, int amount);

    void OnPurchaseBegun(const SharedPackage& package, EShopPurchaseLocation location);
    void OnPurchaseFinished(const ShopPurchaseResult& result);
    engine::Vector3 GetSpawnPosition(const ShopPackage& package) const;
    void AnimateCollecting(engine::Vector3 spawnPosition, const player::Reward& reward);
    void HoldCurrencyBar(bool isHeld);  // keeps the old amounts until the purchased currency has flown there

    engine::Ref<ParticleAttractorAnimator> keysAnimator;
    const ui::AAudioProvider* keyArriveAudio = nullptr;
    int keyParticleCount = 5;
    std::vector<engine::Ref<ShopCategoryWidget>> categories;  // from top to bottom
    engine::Ref<ui::ScrollRectScroller> scrollRectScroller;
    engine::Ref<ShopHeaderWidget> shopHeader;
    engine::Ref<toolbox::UILayouter> layouter;

    engine::Ref<ui::BadgeTabBarButton> tabButton;
    bool opened = false;  // whether it has had the focus since it became visible
    bool isContentUpdateEnabled = true;
};

}
