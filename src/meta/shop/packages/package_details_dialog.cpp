/*
 * Connects the details dialog of a package to its purchase. A new context fills in the name, the
 * cost and, through Show, the contents; while the dialog is open, UpdateShopPackagesSignal
 * refreshes the cost. The buy button dispatches the stored request and then asks the dialog to
 * close. ShopPackageDetailsDialog chooses its widgets by the contexts that the package has.
 */
#include "meta/shop/packages/package_details_dialog.h"

#include "meta/shop/packages/package_details_widgets.h"
#include "meta/shop/packs/pack_widgets.h"
#include "meta/shop/shop_signals.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

void APackageDetailsDialog::Describe(engine::Description<APackageDetailsDialog>& d) {
    d.Base<ADialog>().Fields<&APackageDetailsDialog::headerTxt, &APackageDetailsDialog::buyButton>();
}

void APackageDetailsDialog::InitializeView() {
    buyButton->AddListener(engine::Bind<&APackageDetailsDialog::OnBuyClicked>(this));
}

void APackageDetailsDialog::OnContextChanged() {
    const auto* const context = GetContext<PackageDetailsContext>();
    if (!context) return;
    // The request must hold a package: the pointer is followed without a check.
    const ShopPackage& package = *context->purchase.package;
    headerTxt->SetText(package.description.name.Create());
    UpdateCost();
    Show(package);
}

void APackageDetailsDialog::OnOpen() {
    GetSignal<UpdateShopPackagesSignal>().AddListener(engine::Bind<&APackageDetailsDialog::UpdateCost>(this));
}

void APackageDetailsDialog::OnClose() {
    // Has to name the same method and object as OnOpen, or the dialog would go on receiving the
    // signal after it has closed.
    GetSignal<UpdateShopPackagesSignal>().RemoveListener(engine::Bind<&APackageDetailsDialog::UpdateCost>(this));
}

void APackageDetailsDialog::UpdateCost() {
    const auto* const context = GetContext<PackageDetailsContext>();
    if (context) buyButton->SetCost(context->purchase.package->cost);
}

void APackageDetailsDialog::OnBuyClicked() {
    const auto* const context = GetContext<PackageDetailsContext>();
    // The request is a copy, so handlers of the signal can still read it if the context goes away
    // with the dialog.
    if (context)
        // This may close the dialog.
        GetSignal<BuyShopPackageSignal>().Dispatch(ShopPurchaseRequest(context->purchase));
    RequestClose();
}

void ShopPackageDetailsDialog::Describe(engine::Description<ShopPackageDetailsDialog>& d) {
    using D = ShopPackageDetailsDialog;
    d.Base<APackageDetailsDialog>()
        .Fields<&D::descriptionTxt, &D::spellPointDetails, &D::currencyDetails, &D::emoteDetails>();
}

void ShopPackageDetailsDialog::Show(const ShopPackage& package) {
    const auto* const currency = package.GetContext<CurrencyShopPackageContext>();
    const auto* const spellPoints = package.GetContext<SpellpointShopPackageContext>();
    const auto* const emotes = package.GetContext<EmotePackShopPackageContext>();
    const auto* const emote = package.GetContext<EmoteShopPackageContext>();
    descriptionTxt->SetText(package.description.details.Create());
    currencyDetails->Object().SetActive(currency);
    spellPointDetails->Object().SetActive(spellPoints);
    emoteDetails->Object().SetActive(emotes || emote);
    if (currency) currencyDetails->SetPackage(package.description, *currency);
    if (spellPoints) spellPointDetails->SetPackage(package.description, *spellPoints);
    if (emotes) emoteDetails->SetEmotes(emotes->hero, emotes->emotes);
    // A single emote becomes a list of one, so the widget needs only one way to show emotes.
    if (emote) emoteDetails->SetEmotes(emote->hero, {emote->emote});
}

// The base removes the signal listener; the rest undoes what Show put into the widgets.
void ShopPackageDetailsDialog::OnClose() {
    APackageDetailsDialog::OnClose();
    spellPointDetails->Clear();
    emoteDetails->Clear();
}

}
