#pragma once

#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {

// What a tap on a package does: it tells why the package cannot be bought now, or shows the details of packages that
// the player should look at first, or buys.
struct ShopPackVendor {
    void InitiatePurchase(const SharedPackage& package) const;

    EShopPurchaseLocation location = EShopPurchaseLocation::Shop;
    bool forceRewardDialog = false;

private:
    void Buy(const SharedPackage& package) const;
};

}
