/*
 * Fills the category widgets from the catalogue, scrolls to packages, counts collectable rewards
 * on the tab's badge and starts the animation of a purchase. InitializeWidget subscribes to the
 * signals that drive this. UpdateShopPackages compares the catalogue with the widgets, and
 * GetCategory decides which widget a package belongs to. A purchase in the shop holds the currency
 * bar when it begins and releases it when it finishes, after its reward has been handed to the
 * animation.
 */
#include "meta/shop/shop_tab_panel.h"

#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/menu/main_dialog.h"
#include "meta/rewards/reward_helper.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/packs/slot_category_widgets.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/shop_header_widget.h"
#include "meta/shop/shop_signals.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "player/shared/reward.h"
#include "toolbox/views/ui_layouter.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/sound/sound_access.h"
#include "ui/tabs/tab_bar.h"
#include "ui/widgets/rectangles.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void ShopTabPanel::Describe(engine::Description<ShopTabPanel>& d) {
    using D = ShopTabPanel;
    d.Base<MainDialogTabPanel>()
        .Fields<&D::keysAnimator, &D::keyArriveAudio, &D::keyParticleCount, &D::categories, &D::scrollRectScroller,
                &D::shopHeader, &D::layouter>();
}

void ShopTabPanel::InitializeWidget() {
    using D = ShopTabPanel;
    SetBanderole(ui::BanderoleContext::Titled("label_banderole_shop"));
    // This signal has two listeners: the first changes the widgets, the second recounts the badge,
    // which also happens while content updates are disabled.
    GetSignal<UpdateShopPackagesSignal>().AddListener(Bind<&D::UpdateShopPackages>(this));
    GetSignal<UpdateShopPackagesSignal>().AddListener(Bind<&D::OnCollectablesChanged>(this));
    GetSignal<ShopPackOrderUpdatedSignal>().AddListener(Bind<&D::OnOrderUpdated>(this));
    GetSignal<HighlightShopCategorySignal>().AddListener(Bind<&D::OnHighlightCategory>(this));
    GetSignal<HighlightShopCurrencySignal>().AddListener(Bind<&D::OnHighlightCurrency>(this));
    GetSignal<BoughtShopPackageSignal>().AddListener(Bind<&D::OnPurchaseBegun>(this));
    GetSignal<CollectingAdOfferSignal>().AddListener(Bind(this, [this](const auto&) { HoldCurrencyBar(true); }));
    GetSignal<ShopPurchaseFinishedSignal>().AddListener(Bind<&D::OnPurchaseFinished>(this));
    GetSignal<app::FeatureStatusChangedSignal>().AddListener(
        Bind(this, [this](app::EFeatures, app::EFeatureStatus) { UpdateBadge(false); }));
    // Fills the widgets once by hand, because the catalogue may have been built before the
    // listeners were added.
    UpdateShopPackages();

    player::User& user = player::LocalUser();
    // The end of a cooldown makes something collectable without a change in the catalogue, so the
    // badge has to be recounted separately.
    user.heroKeyPackageCooldown.OnFinished.AddListener(Bind<&D::OnCollectablesChanged>(this));
    user.idleRewardStorage.cooldown.OnFinished.AddListener(Bind<&D::OnCollectablesChanged>(this));
    scrollRectScroller->ScrollRect().OnValueChanged.Add(Bind(this, [this](engine::Vector2) { UpdateVisibility(); }));
}

void ShopTabPanel::SetupTabBarButton(ui::TabBarButton& button) {
    MainDialogTabPanel::SetupTabBarButton(button);
    // Null for a button of another type; UpdateBadge then does nothing.
    tabButton = dynamic_cast<ui::BadgeTabBarButton*>(&button);
    UpdateBadge(false);
}

void ShopTabPanel::OnBecomeVisible() {
    MainDialogTabPanel::OnBecomeVisible();
    GetService<ShopPackageService>()->RemoveExpiredOffers();
    UpdateShopPackages();  // what the cards promise depends on the player's keys and spells
    UpdateVisibility();
    layouter->Relayout();
    GetSignal<ShopBecomesVisibleSignal>().Dispatch();
    GetSignal<ui::HideIngameNotificationsSignal>().Dispatch(ui::ENotificationType::Challenge, false);
}

void ShopTabPanel::OnBecomeInvisible() {
    MainDialogTabPanel::OnBecomeInvisible();
    UpdateVisibility();
    opened = false;
}

void ShopTabPanel::OnBecomeFocused() {
    MainDialogTabPanel::OnBecomeFocused();
    if (!GetTabView()->HasFocus()) return;  // the menu is still being created, and the shop is its first tab
    // The focus can return while the tab stays visible. The header animation and OpenedShopSignal
    // come once, until OnBecomeInvisible resets the flag.
    if (std::exchange(opened, true)) return;
    shopHeader->PlayShowAnimation();
    GetSignal<OpenedShopSignal>().Dispatch();
}

ShopCategoryWidget* ShopTabPanel::GetCategory(player::EShopPackageCategory category) const {
    const auto type = [](const auto& widget) { return widget->Category(); };
    auto found = std::ranges::find(categories, category, type);
    if (found == categories.end()) found = std::ranges::find(categories, player::EShopPackageCategory::Specials, type);
    return found == categories.end() ? nullptr : found->Get();
}

void ShopTabPanel::ScrollToCategory(player::EShopPackageCategory category, const ui::ScrollParams& params) {
    const ShopCategoryWidget* const widget = GetCategory(category);
    if (widget) scrollRectScroller->ScrollTo(*widget->GetView().anchor, params);
}

void ShopTabPanel::FocusPackage(const ShopPackage& package, const ui::ScrollParams& params) {
    ScrollToCategory(package.description.category, params);
    if (auto* const widget = GetCategory(package.description.category)) widget->FocusPackage(package, true);
}

engine::Transform* ShopTabPanel::GetShopPackageAnchor(const ShopPackage& package) const {
    const ShopCategoryWidget* const widget = GetCategory(package.description.category);
    return widget ? widget->GetPackageAnchor(package) : nullptr;
}

void ShopTabPanel::SetContentUpdateEnabled(bool enabled) {
    // Refreshes only when the value changes. On disabling, UpdateShopPackages returns at once
    // because the flag is already false, so in effect only enabling catches up with what was
    // missed.
    if (std::exchange(isContentUpdateEnabled, enabled) != enabled) UpdateShopPackages();
}

void ShopTabPanel::UpdateShopPackages() {
    if (!isContentUpdateEnabled) return;
    const std::vector<SharedPackage> packages = GetService<ShopPackageService>()->GetShopPackages();
    for (const auto& category : categories) {
        // Iterates over a copy, because RemovePackage changes the category's own list. Packages
        // are compared by pointer, so one that was rebuilt with the same content is removed here
        // and added again below.
        for (const SharedPackage& package : std::vector(category->GetPackages())) {
            if (std::ranges::find(packages, package) == packages.end()) category->RemovePackage(package);
        }
    }
    for (const SharedPackage& package : packages) {
        // Also passes on packages that the category already has. A package is skipped if not even
        // the specials have a widget.
        if (auto* const category = GetCategory(package->description.category)) category->AddPackage(package);
    }
    OnOrderUpdated();  // new packages have been added at the end
    UpdateLayout();
}

void ShopTabPanel::UpdateLayout() {
    for (const auto& category : categories) category->UpdateLayout();
    layouter->Relayout();
}

void ShopTabPanel::OnOrderUpdated() {
    for (const auto& category : categories) category->UpdatePackageOrder();
}

void ShopTabPanel::UpdateVisibility() {
    for (const auto& category : categories) {
        const ShopCategoryWidget::View& view = category->GetView();
        category->SetVisible(IsVisible() && IsInView(*view.transform, view.padding));
    }
    shopHeader->SetVisible(IsVisible() && IsInView(shopHeader->GetTransform()));
}

bool ShopTabPanel::IsInView(const engine::Transform& target, engine::Edges margins) const {
    const engine::Rect view = ui::GetWorldRect(scrollRectScroller->ScrollRect().Viewport());
    const engine::Rect rect = ui::GetWorldRect(target);
    // Only the vertical overlap counts, and touching edges are not enough. With a viewport from 0
    // to 1000 and a target from 1050 to 1300, a bottom margin of 100 gives 950 < 1000, so the
    // target is in view; without the margin, 1050 < 1000 fails.
    return rect.Min().y - margins.bottom < view.Max().y && rect.Max().y + margins.top > view.Min().y;
}

void ShopTabPanel::UpdateBadge(bool animate) {
    if (!tabButton) return;
    const auto content = GetService<ShopContentService>();
    int count = content->GetCollectableIdleRewardCount() + (content->CanCollectKeys() ? 1 : 0);
    const bool isInFirstArea = GetService<player::MapProgressService>()->GetCurrentAreaIndex() == 1;
    // With 2 idle rewards, the keys and 3 ad offers to collect, the badge shows 6, but only 3
    // while the area index is 1.
    if (!isInFirstArea) count += content->GetCollectableAdOfferCount();

    ui::NotificationBadge& badge = tabButton->BadgeController().CollectBadge();
    badge.SetVisible(count > 0);
    if (count < 1) return;
    badge.SetText(ui::LocalizedNumber(count));
    badge.SetAnimated(animate);
}

void ShopTabPanel::OnHighlightCategory(player::EShopPackageCategory category) {
    ShowMainDialog(std::make_shared<ShowShopMainDialogContext>(nullptr, category));
}

void ShopTabPanel::OnHighlightCurrency(player::ERewardType type, int amount) {
    const player::CurrencyDefinition* const currency = GetService<CurrencyService>()->GetCurrencyDefinition(type);
    if (!currency) return;
    // Picks the package that suits the required amount and scrolls to it in half a second. An
    // unknown currency or a lack of fitting packages leaves the page where it is.
    const auto package = GetService<ShopContentService>()->GetBestFittingPackage(CurrencySelector(*currency, amount));
    if (package) FocusPackage(*package, {.duration = 0.5f, .ease = engine::Ease::Linear});
}

void ShopTabPanel::OnPurchaseBegun(const SharedPackage&, EShopPurchaseLocation location) {
    if (location == EShopPurchaseLocation::Shop) HoldCurrencyBar(true);
}

void ShopTabPanel::OnPurchaseFinished(const ShopPurchaseResult& result) {
    // The badge and the packages are refreshed wherever the purchase was made; only one made in
    // the shop is animated here.
    UpdateBadge(true);
    UpdateShopPackages();
    if (result.location != EShopPurchaseLocation::Shop) return;
    // A failed purchase has no reward, but the bar is still released. The release comes last, so
    // that the animation's signals are sent while the bar is held; otherwise it could jump to the
    // new amounts first.
    if (result.reward) AnimateCollecting(GetSpawnPosition(*result.package), *result.reward);
    HoldCurrencyBar(false);
}

engine::Vector3 ShopTabPanel::GetSpawnPosition(const ShopPackage& package) const {
    const engine::Transform* const anchor = GetShopPackageAnchor(package);
    return anchor ? engine::Vector3(ui::GetWorldRect(*anchor).Center()) : engine::Vector3();
}

void ShopTabPanel::AnimateCollecting(engine::Vector3 spawnPosition, const player::Reward& reward) {
    if (reward.HasReward(player::ERewardType::HERO_KEYS) && heroTabAttractionPivot) {
        const engine::Vector3 target = heroTabAttractionPivot->Position();
        // The spawn point takes over the target's z, so that the particles stay in one plane.
        keysAnimator->AnimateParticles({.spawnPosition = {spawnPosition.x, spawnPosition.y, target.z},
                                        .targetPosition = target,
                                        .particleCount = keyParticleCount,
                                        .reachedTargetCallback = Bind(this, [this] { ui::PlayAny(keyArriveAudio); })});
    }
    for (const auto type : player::PlayerProfileSnapshot::currencyTypes) {
        // Currencies that the reward does not contain get their new amount at once, since no
        // animation will bring it. For example, the currency that paid for the package drops
        // immediately, while the bought one is left to the animation below.
        if (reward.HasReward(type)) continue;
        GetSignal<UpdateCurrencySignal>().Dispatch(type, reward.newProfileState.GetCurrencyAmount(type));
    }
    GetSignal<AnimateCurrencyCollectionSignal>().Dispatch(
        RewardHelper::CreateRewardFlowAnimation(reward, {spawnPosition.x, spawnPosition.y}));
}

void ShopTabPanel::HoldCurrencyBar(bool isHeld) {
    // The signal carries the opposite flag: holding the bar means that its automatic update is
    // off.
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, !isHeld);
}

}
