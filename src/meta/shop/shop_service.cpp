/*
 * Looks up a package that the store sells by its product ID.
 */
#include "meta/shop/shop_service.h"

#include <algorithm>

#include "player/progress_definitions.h"

namespace quintara::meta {

SharedPackage IShopService::GetIAPPackage(const std::string& productId) const {
    // Each available package must have a product, because the projection dereferences it.
    const auto found = std::ranges::find(availablePackages, productId,
                                         [](const SharedPackage& package) { return package->product->ProductId(); });
    return found == availablePackages.end() ? nullptr : *found;
}

}
