/*
 * Turns a cost into the text for its price label: a fixed localized text for free and ad packages,
 * the store's own string for IAP, and the localized amount for both currencies.
 */
#include "player/shared/shop_package.h"

namespace quintara::player {

ui::SharedText ShopPackageCost::GetCostText() const {
    switch (paymentType) {
        case EShopPaymentType::Free:
            return ui::LocalizedText("label_shop_price_free");
        case EShopPaymentType::Ad:
            return ui::LocalizedText("label_shop_ads_watch");
        case EShopPaymentType::IAP:
            return ui::FixedLocalizedText(iapCost);
        default:
            return ui::LocalizedNumber(amount);
    }
}

}
