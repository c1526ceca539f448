/*
 * Shows the queued promo offers one page at a time and passes purchases on to PromoPopupService.
 * Each change of the queue arrives as a signal, upon which the dialog takes a fresh context from
 * the service. OnContextChanged drops sold out offers, picks the one to focus and updates the page
 * selector. The uid in lastViewedId links these steps: it keeps the same offer in view when pages
 * shift, and it tells the service what to buy.
 */
#include "meta/shop/offers/promo_dialog.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "meta/widgets/cooldown_widget.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void ShopPromoItemContainer::Describe(engine::Description<ShopPromoItemContainer>& d) {
    using D = ShopPromoItemContainer;
    d.Base<Component>().Fields<&D::packBuilder, &D::smallContainer, &D::largeContainer>();
}

void ShopPromoItemContainer::SetItem(const SharedPackage& package) {
    // The previous element goes back to the pool before a new one is built. If the builder returns
    // null, the containers simply stay empty.
    Clear();
    engine::SceneObject& container =
        package->HasContext<ComplexShopPackageContext>() ? *largeContainer : *smallContainer;
    element = packBuilder->Build(package, container);
    if (!element) return;
    element->SetParent(container, false);
    element->SetVisible(true);
    // Other kinds of element can come from the builder, and a card may lack a description, so both
    // are checked.
    const auto* const card = dynamic_cast<ShopPackElement*>(element.Get());
    if (card && card->Description()) card->Description()->RemoveTimer();  // the dialog shows a timer of its own
    element->Relayout();
}

void ShopPromoItemContainer::Clear() {
    // The element is a child of one of the containers, so it must be pooled before their children
    // are destroyed. Setting it to null keeps a second Clear from pooling it again.
    if (element) ShopPackElementPool::Pool(element.Get());
    element = nullptr;
    toolbox::DestroyChildren(*smallContainer);
    toolbox::DestroyChildren(*largeContainer);
}

void ShopPromoDialog::Describe(engine::Description<ShopPromoDialog>& d) {
    using D = ShopPromoDialog;
    d.Base<ADialog>()
        .Fields<&D::headlineTxt, &D::itemContainer, &D::lifetimeWidget, &D::pageSelector, &D::purchaseButton>()
        .Fields<&D::tooltipButton, &D::tooltipWidget>();
}

void ShopPromoDialog::InitializeView() {
    currencyBar = {.isVisible = true};
    purchaseButton->AddListener(Bind<&ShopPromoDialog::OnPurchase>(this));
    tooltipButton->AddListener(Bind<&ShopPromoDialog::OnTooltipClicked>(this));
    pageSelector->OnPageChanged.Add(Bind<&ShopPromoDialog::OnPageSelected>(this));
}

void ShopPromoDialog::OnContextChanged() {
    auto* const context = GetContext<ShopPromoContext>();
    if (!context) return;
    // This is a reference, so the sold out offers leave the context itself. OnPageSelected relies
    // on that, because its page numbers index the same list.
    auto& promos = context->promos;
    std::erase_if(promos, [](const PromoContext& promo) { return promo.shopPackage->state.purchaseCount == 0; });
    if (promos.empty()) return RequestClose();
    // With offers A, B and C and B in view, a sold out A leaves B and C, and B is found again as
    // page 0. If B itself is gone, the first offer takes its place.
    auto focused = std::ranges::find(promos, lastViewedId, &PromoContext::eventUid);
    if (focused == promos.end()) focused = promos.begin();
    SetFocusedOffer(*focused);
    pageSelector->SetPageCount(static_cast<int>(promos.size()));
    pageSelector->SetCurrentPage(static_cast<int>(focused - promos.begin()), false);
}

void ShopPromoDialog::OnOpen() {
    GetSignal<PromoPopupsUpdatedSignal>().AddListener(Bind<&ShopPromoDialog::OnPromosUpdated>(this));
}

// The queue must be cleared last, because that dispatches `PromoPopupsUpdatedSignal` again.
void ShopPromoDialog::OnClose() {
    itemContainer->Clear();
    lifetimeWidget->SetState(nullptr);
    // If the dialog were still listening, the emptied queue would reach OnContextChanged and
    // request another close.
    GetSignal<PromoPopupsUpdatedSignal>().RemoveListener(Bind<&ShopPromoDialog::OnPromosUpdated>(this));
    GetService<PromoPopupService>()->RemovePromos();
}

void ShopPromoDialog::OnPromosUpdated() {
    SetContext(std::make_shared<ShopPromoContext>(GetService<PromoPopupService>()->GetPromos()));
}

void ShopPromoDialog::SetFocusedOffer(const PromoContext& promo) {
    lastViewedId = promo.eventUid;
    headlineTxt->SetText(promo.headline);
    // The widget gets a pointer into the package, which is why OnClose resets it to null.
    lifetimeWidget->SetState(&promo.shopPackage->state);
    itemContainer->SetItem(promo.shopPackage);
    UpdateTooltip(*promo.shopPackage);
}

// Shows the spell points of a package that is not shown as a spellbook.
void ShopPromoDialog::UpdateTooltip(const ShopPackage& package) {
    // An open tooltip would still show the text of the previous offer.
    tooltipWidget->Hide(true);
    const auto* const pack = package.GetContext<ComplexShopPackageContext>();
    ui::SharedText text;
    if (pack && pack->reward) {
        const auto book =
            SpellbookShopPackageContext::FromRewardDefinition(ESpellbookType::Special, *pack->reward, true);
        // Without spell points the text stays null, which also hides the button.
        if (book.totalPoints > 0) text = SpellbookInfoWidget::BuildShopPackageDescription(book);
    }
    tooltipButton->SetVisible(static_cast<bool>(text));
    if (text) tooltipWidget->Configure(text);
}

void ShopPromoDialog::OnPageSelected(int page) {
    const auto* const context = GetContext<ShopPromoContext>();
    // The check for an empty list must come before the clamp, whose upper bound would otherwise be
    // -1 and lie below the lower one.
    if (!context || context->promos.empty()) return;
    const int last = static_cast<int>(context->promos.size()) - 1;
    if (page < 0 || page > last) {
        core::Logger<ShopPromoDialog>().LogError(
            "Attempted to select offer outside of available offer range! PromoCount={0}, Index={1}", last + 1, page);
    }
    // With three offers, page 5 is logged and shows page 2, and page -1 shows page 0.
    SetFocusedOffer(context->promos[static_cast<std::size_t>(std::clamp(page, 0, last))]);
}

void ShopPromoDialog::OnPurchase() { GetService<PromoPopupService>()->PurchasePromo(lastViewedId); }
void ShopPromoDialog::OnTooltipClicked() { tooltipWidget->Show(this); }

}
