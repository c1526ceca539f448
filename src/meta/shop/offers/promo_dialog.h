/*
 * Declares the promo dialog, the context that carries its offers, and the container that displays
 * the focused package. The dialog hands a package to the container whenever the focus changes and
 * clears it on closing.
 */
#pragma once

#include "meta/shop/offers/promo_popup_service.h"
#include "meta/shop/packages/spellbook_details_dialog.h"
#include "meta/shop/packs/pack_element_builder.h"
#include "meta/widgets/page_selector_widget.h"

namespace quintara::meta {

// The context below names the dialog as a template argument before the dialog is defined.
class ShopPromoDialog;

struct ShopPromoContext : ui::DialogContext<ShopPromoDialog> {
    explicit ShopPromoContext(std::vector<PromoContext> promos) : promos(std::move(promos)) {}
    // Not const, because the dialog erases sold out offers from it.
    std::vector<PromoContext> promos;
};

// Shows one package. Packages with a template of their own get more space.
class ShopPromoItemContainer : public engine::Component {
public:
    static void Describe(engine::Description<ShopPromoItemContainer>& d);

    void SetItem(const SharedPackage& package);
    void Clear();

private:
    const ShopPackElementBuilder* packBuilder = nullptr;
    engine::Ref<engine::SceneObject> smallContainer, largeContainer;
    // Null while nothing is shown. It comes from the builder and returns to the pool in Clear.
    engine::Ref<IShopPackElement> element;
};

// Advertises the new special offers, a page for each. It closes when all are sold out.
class ShopPromoDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ShopPromoDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void SetFocusedOffer(const PromoContext& promo);
    void UpdateTooltip(const ShopPackage& package);
    void OnPageSelected(int page);
    void OnPurchase();
    void OnTooltipClicked();
    void OnPromosUpdated();

    engine::Ref<ui::LocalizedTextComponent> headlineTxt;
    engine::Ref<ShopPromoItemContainer> itemContainer;
    engine::Ref<ShopPackLifetimerWidget> lifetimeWidget;
    engine::Ref<PageSelectorWidget> pageSelector;
    engine::Ref<ui::BaseButton> purchaseButton;  // covers the package itself
    engine::Ref<ui::BaseButton> tooltipButton;
    engine::Ref<SpellbookInfoWidget> tooltipWidget;
    // The event uid of the focused offer, not a page number, since pages shift when offers come
    // and go. Closing does not reset it.
    std::string lastViewedId;
};

}
