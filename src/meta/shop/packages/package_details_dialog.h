#pragma once

#include "meta/shop/packages/shop_packages.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

class CurrencyPackageDetailsWidget;
class EmotePackageDetailsWidget;
class ShopCostButton;
class ShopPackageDetailsDialog;
class SpellpointPackageDetailsWidget;

struct PackageDetailsContext : virtual ui::IDialogContext {
    explicit PackageDetailsContext(ShopPurchaseRequest purchase) : purchase(std::move(purchase)) {}

    ShopPurchaseRequest purchase;  // sent when the player confirms
};

// The base of the dialogs that explain a package before the player buys it.
class APackageDetailsDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<APackageDetailsDialog>& d);

protected:
    void InitializeView() override;  // overrides must call the base implementation
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

    virtual void Show(const ShopPackage& package) = 0;

    engine::Ref<ShopCostButton> buyButton;

private:
    void UpdateCost();
    void OnBuyClicked();

    engine::Ref<ui::LocalizedTextComponent> headerTxt;
};

struct ShopPackageDetailsContext : ui::DialogContext<ShopPackageDetailsDialog>, PackageDetailsContext {
    using PackageDetailsContext::PackageDetailsContext;
};

// For packages of a currency, spell points or emotes. Spellbooks have a dialog of their own.
class ShopPackageDetailsDialog : public APackageDetailsDialog {
public:
    static void Describe(engine::Description<ShopPackageDetailsDialog>& d);

protected:
    void OnClose() override;
    void Show(const ShopPackage& package) override;

private:
    engine::Ref<ui::LocalizedTextComponent> descriptionTxt;
    engine::Ref<SpellpointPackageDetailsWidget> spellPointDetails;
    engine::Ref<CurrencyPackageDetailsWidget> currencyDetails;
    engine::Ref<EmotePackageDetailsWidget> emoteDetails;
};

}
