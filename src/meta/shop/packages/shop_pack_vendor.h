#pragma once

#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {

// Handles a tap on a package: it shows why the package can't be bought now, opens the details of packages that need an
// explanation, or starts the purchase.
struct ShopPackVendor {
    void InitiatePurchase(const SharedPackage& package) const;

    EShopPurchaseLocation location = EShopPurchaseLocation::Shop;
    bool forceRewardDialog = false;

private:
    void Buy(const SharedPackage& package) const;
};

}
