/*
 * Turns a package's cost into the text of its price and builds a package from its definition.
 */
#include "meta/shop/shop_packages.h"

#include "player/progress_definitions.h"

namespace quintara::meta {

ui::SharedText ShopPackageCost::GetCostText() const {
    switch (paymentType) {
        case EShopPaymentType::Free: return ui::LocalizedText("label_shop_price_free");
        case EShopPaymentType::Ad: return ui::LocalizedText("label_shop_ads_watch");
        case EShopPaymentType::IAP: return ui::FixedLocalizedText(iapCost);
        default: return ui::LocalizedNumber(amount);
    }
}

// The context pointer gets an empty owner, so the package does not keep it alive and the
// definition must outlive the package.
ShopPackage::ShopPackage(const player::ShopPackageDefinition& definition, const std::string& stateName)
    : ShopPackage({definition.type, std::to_string(definition.Id())}, definition.cost, definition.description,
                  {std::shared_ptr<void>(), definition.context}, stateName) {}

}
