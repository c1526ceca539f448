/*
 * Pages through the packs of an area and sells the one on display. Each package in stock gets a
 * hidden element and an entry, and the position of the entry is its page number. Page changes, new
 * packages, removals and reordering all end in FocusIndex, which alone decides what is visible and
 * updates the footer and the tooltip button. Buying and the tooltip act on the focused package.
 * When its purchase count drops to zero, the service is asked to remove expired offers.
 */
#include "meta/shop/packs/area_pack_category_widget.h"

#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "meta/shop/packages/shop_pack_vendor.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/widgets/cooldown_widget.h"

namespace quintara::meta {

// Null if the pack holds no spell points, or if its data doesn't tell of which kinds.
static ui::SharedText DescribeSpellPoints(const ShopPackage& package) {
    const auto* const pack = package.GetContext<ComplexShopPackageContext>();
    if (!pack || !pack->reward) return {};
    // Treats the pack's reward as if it were a book, so that the popup for spellbooks can describe
    // it, too.
    const auto book = SpellbookShopPackageContext::FromRewardDefinition(ESpellbookType::Special, *pack->reward, false);
    return book.totalPoints > 0 ? SpellbookInfoWidget::BuildShopPackageDescription(book) : ui::SharedText();
}

void AreaPackCategoryWidget::Describe(engine::Description<AreaPackCategoryWidget>& d) {
    using D = AreaPackCategoryWidget;
    d.Base<ShopCategoryWidget>()
        .Fields<&D::packBuilder, &D::button, &D::packContainer, &D::pageSelector, &D::tooltipWidget, &D::tooltipBtn,
                &D::highlightWidget, &D::lifeTimeWidget>();
}

void AreaPackCategoryWidget::InitializeWidget() {
    button->AddListener(engine::Bind<&AreaPackCategoryWidget::Buy>(this));
    tooltipBtn->AddListener(engine::Bind<&AreaPackCategoryWidget::OnShowTooltip>(this));
    // A page turned by the player takes the same path as a focus set by code.
    pageSelector->OnPageChanged.Add(engine::Bind<&AreaPackCategoryWidget::FocusIndex>(this));
    CooldownWidget& countdown = lifeTimeWidget->Countdown();
    countdown.SetTextBuilder(
        std::make_unique<CooldownWidget::LabeledCooldownBuilder>("label_lifeTimeFooter_areaPackCategory"));
    countdown.SetNoCooldownText(ui::LocalizedText("label_defaultFooter_areaPackCategory"));
}

void AreaPackCategoryWidget::AddPackageImpl(const SharedPackage& package) {
    if (package->state.purchaseCount.Value() == 0) {
        return core::Logger<AreaPackCategoryWidget>().LogInfo("Ignoring out of stock package {0}",
                                                              package->identity.id);
    }
    // Without an element there is no entry and no subscription, so the later calls for this
    // package find nothing and return.
    IShopPackElement* const element = packBuilder->Build(package, packContainer->Object());
    if (!element) return;
    // Starts hidden, because another pack may be on display. FocusIndex reveals it when its turn
    // comes.
    element->SetVisible(false);
    entries.push_back({package, element});
    package->state.purchaseCount.Subscribe(engine::Bind<&AreaPackCategoryWidget::OnPurchaseCountChanged>(this));
    // The new page has to be counted before FocusIndex can select it.
    pageSelector->SetPageCount(static_cast<int>(entries.size()));
    if (!focused) FocusIndex(0);
}

void AreaPackCategoryWidget::UpdatePackageImpl(const SharedPackage& package) {
    const auto entry = std::ranges::find(entries, package, &Entry::package);
    if (entry != entries.end()) entry->element->UpdatePackage();
}

void AreaPackCategoryWidget::RemovePackageImpl(const SharedPackage& package) {
    const auto entry = std::ranges::find(entries, package, &Entry::package);
    if (entry == entries.end()) return;
    package->state.purchaseCount.Unsubscribe(engine::Bind<&AreaPackCategoryWidget::OnPurchaseCountChanged>(this));
    entry->element->Dispose();
    entries.erase(entry);
    // The removal can shift the focused pack to another page, so its index is looked up again. If
    // the focused pack is on page 2 and page 0 goes, it is now on page 1.
    const auto shown = std::ranges::find(entries, focused, &Entry::package);
    const bool isShown = shown != entries.end();
    if (!isShown) {
        focused = nullptr;
        // The footer was given a pointer to the state of the package that is leaving, so it must
        // let go of it.
        lifeTimeWidget->SetState(nullptr);
    }
    const auto page = static_cast<int>(isShown ? shown - entries.begin() : 0);
    // Selects a page that still exists before the count shrinks.
    pageSelector->SetCurrentPage(page, false);
    pageSelector->SetPageCount(static_cast<int>(entries.size()));
    // Changes nothing if the focused pack is still there. Otherwise it shows the first one, or
    // none if the list is empty.
    FocusIndex(page);
}

// Removes the sold out offer in the next frame, because its purchase is still being handled now.
void AreaPackCategoryWidget::OnPurchaseCountChanged(int, int now) {
    if (now != 0) return;
    const auto removeExpired = [] { core::GlobalContext::GetService<ShopPackageService>()->RemoveExpiredOffers(); };
    core::GlobalContext::GetService<app::TimerService>()->AddTimer(engine::Bind(this, removeExpired), 0);
}

void AreaPackCategoryWidget::UpdatePackageOrderImpl() {
    // Highest priority first. Equal priorities keep their order: 1, 5, 5 becomes 5, 5, 1 with the
    // two fives as they were.
    std::ranges::stable_sort(entries, std::greater{}, [](const Entry& each) { return each.package->state.priority; });
    FocusIndex(0);
}

void AreaPackCategoryWidget::FocusPackageImpl(const SharedPackage& package, bool highlight) {
    const auto entry = std::ranges::find(entries, package, &Entry::package);
    if (entry == entries.end()) return;
    FocusIndex(static_cast<int>(entry - entries.begin()));
    if (highlight) highlightWidget->Highlight();
}

void AreaPackCategoryWidget::FocusIndex(int index) {
    if (index < 0 || index >= static_cast<int>(entries.size())) return;
    pageSelector->SetCurrentPage(index, false);
    // Stores the new focus and compares the old one in a single step. If the pack was already on
    // display, the rest is skipped and a running highlight goes on.
    if (std::exchange(focused, entries[index].package) == entries[index].package) return;
    lifeTimeWidget->SetState(&focused->state);
    for (const Entry& each : entries) each.element->SetVisible(each.package == focused);
    // The button is visible only if there is a text, so OnShowTooltip has one to configure.
    tooltipBtn->SetVisible(static_cast<bool>(DescribeSpellPoints(*focused)));
    highlightWidget->StopHighlight();
}

void AreaPackCategoryWidget::Buy() {
    if (focused) ShopPackVendor().InitiatePurchase(focused);
}

void AreaPackCategoryWidget::OnShowTooltip() {
    if (!focused) return;
    tooltipWidget->Configure(DescribeSpellPoints(*focused));
    tooltipWidget->Show(this);
}

}
