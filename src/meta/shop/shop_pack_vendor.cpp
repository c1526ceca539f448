/*
 * Leads a click on a package to a purchase. A package that can't be bought now ends in a toast,
 * and a missing connection stops the rest. After that, the payment type and the contents decide
 * between a dialog with details and the purchase signal.
 */
#include "meta/shop/shop_pack_vendor.h"

#include "backend/network_service.h"
#include "meta/shop/package_details_dialog.h"
#include "meta/shop/shop_signals.h"
#include "meta/shop/spellbook_details_dialog.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Returns the key of the toast's text, or null if the state doesn't stand in the way.
static const char* WhyNotNow(EPackageState state) {
    switch (state) {
        case EPackageState::Cooldown:
            return "label_shop_itemOnCooldown";
        case EPackageState::OutOfStock:
            return "label_shop_outOfStock";
        case EPackageState::Locked:
            return "label_shop_locked";
        default:
            return nullptr;
    }
}

static bool HasDetails(const ShopPackage& package) {
    // Currency paid for by in-app purchase gets no details here, so such a pack goes straight to
    // the purchase signal.
    if (package.cost.paymentType != EShopPaymentType::IAP && package.HasContext<CurrencyShopPackageContext>()) {
        return true;
    }
    return package.HasContext<SpellpointShopPackageContext>() || package.HasContext<EmotePackShopPackageContext>() ||
           package.HasContext<EmoteShopPackageContext>();
}

void ShopPackVendor::InitiatePurchase(const SharedPackage& package) const {
    if (const char* const reason = WhyNotNow(package->state.GetState())) {
        return GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText(reason)));
    }
    if (GetService<backend::NetworkService>()->InternetReachable(true, false)) Buy(package);
}

void ShopPackVendor::Buy(const SharedPackage& package) const {
    const EShopPaymentType payment = package->cost.paymentType;
    // Gifts, free or for watching an ad, skip both dialogs.
    const bool isGift = payment == EShopPaymentType::Free || payment == EShopPaymentType::Ad;
    // Has to come before the general details, so that a spellbook gets its own dialog whatever
    // other contexts it has.
    if (!isGift && package->HasContext<SpellbookShopPackageContext>()) {
        return ui::OpenDialog(std::make_shared<ShopSpellbookContext>(package, location));
    }
    if (!isGift && HasDetails(*package)) {
        return ui::OpenDialog(std::make_shared<ShopPackageDetailsContext>(package, location));
    }
    // `forceRewardDialog` has no effect on gifts.
    GetSignal<BuyShopPackageSignal>().Dispatch({package, location, !isGift && forceRewardDialog});
}

}
