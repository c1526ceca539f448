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

// The tab that sells: a long page with a widget for each category. It fills them from the catalogue, draws only those
// that can be seen, and lets what the player has bought fly to where it belongs.
class ShopTabPanel : public MainDialogTabPanel {
public:
    static void Describe(engine::Description<ShopTabPanel>& d);

    EMainDialogTabs TabType() const override { return EMainDialogTabs::Shop; }

    // A category without a widget of its own is part of the specials. Null when these are missing, too.
    ShopCategoryWidget* GetCategory(EShopPackageCategory category) const;
    void ScrollToCategory(EShopPackageCategory category, const ui::ScrollParams& params);
    void FocusPackage(const ShopPackage& package, const ui::ScrollParams& params);  // and highlights it
    engine::Transform* GetShopPackageAnchor(const ShopPackage& package) const;      // or null

    // While it is off, the shop stays as it is; the tutorial points at packages.
    void SetContentUpdateEnabled(bool enabled);

    engine::Ref<engine::Transform> heroTabAttractionPivot;  // where bought keys fly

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

    void OnHighlightCategory(EShopPackageCategory category);
    void OnHighlightCurrency(player::ERewardType type, int amount);

    void OnPurchaseBegun(const SharedPackage& package, EShopPurchaseLocation location);
    void OnPurchaseFinished(const ShopPurchaseResult& result);
    engine::Vector3 GetSpawnPosition(const ShopPackage& package) const;
    void AnimateCollecting(engine::Vector3 spawnPosition, const Reward& reward);
    void HoldCurrencyBar(bool isHeld);  // keeps the amounts from before the purchase until the gains fly there

    engine::Ref<ParticleAttractorAnimator> keysAnimator;
    const ui::AAudioProvider* keyArriveAudio = nullptr;
    int keyParticleCount = 5;
    std::vector<engine::Ref<ShopCategoryWidget>> categories;  // from top to bottom
    engine::Ref<ui::ScrollRectScroller> scrollRectScroller;
    engine::Ref<ShopHeaderWidget> shopHeader;
    engine::Ref<toolbox::UILayouter> layouter;

    engine::Ref<ui::BadgeTabBarButton> tabButton;
    bool opened = false;  // has had the focus since it became visible
    bool isContentUpdateEnabled = true;
};

}
