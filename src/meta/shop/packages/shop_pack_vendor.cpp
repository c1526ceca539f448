#include "meta/shop/packages/shop_pack_vendor.h"

#include "app/services/error_service.h"
#include "meta/shop/packages/buy_shop_package.h"
#include "meta/shop/packages/package_details_dialog.h"
#include "meta/shop/packages/spellbook_details_dialog.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static bool HasDetails(const ShopPackage& package) {
    if (package.cost.paymentType != player::EShopPaymentType::IAP && package.HasContext<CurrencyShopPackageContext>()) {
        return true;
    }
    return package.HasContext<SpellpointShopPackageContext>() || package.HasContext<EmotePackShopPackageContext>() ||
           package.HasContext<EmoteShopPackageContext>();
}

void ShopPackVendor::InitiatePurchase(const SharedPackage& package) const {
    if (!package) {  // the store has not reported it yet
        const auto askAgain = [] { GetService<IShopService>()->ReInit(); };
        return GetService<app::ErrorService>()->ShowError(app::ErrorCodes::ShopNotInitialized,
                                                          {{ui::DefaultPopUpButtonLabels::Ok, askAgain}});
    }
    if (CheckAvailability(*package)) Buy(package);
}

void ShopPackVendor::Buy(const SharedPackage& package) const {
    const player::EShopPaymentType payment = package->cost.paymentType;
    const bool isGift = payment == player::EShopPaymentType::Free || payment == player::EShopPaymentType::Ad;
    const ShopPurchaseRequest purchase{package, location, !isGift && forceRewardDialog};
    if (!isGift && package->HasContext<SpellbookShopPackageContext>()) {
        return ui::OpenDialog(std::make_shared<ShopSpellbookContext>(purchase));
    }
    if (!isGift && HasDetails(*package)) return ui::OpenDialog(std::make_shared<ShopPackageDetailsContext>(purchase));
    GetSignal<BuyShopPackageSignal>().Dispatch(purchase);
}

}
