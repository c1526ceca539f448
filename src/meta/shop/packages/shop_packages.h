#pragma once

#include <memory>
#include <string>

#include "meta/shop/packages/shop_package_contexts.h"
#include "meta/shop/packages/shop_package_state.h"
#include "player/shared/shop_package.h"

namespace quintara::player {
class InAppPurchaseDefinition;
class ShopPackageDefinition;
struct Reward;
}

namespace quintara::meta {

// Identifies an offer. Ids are unique only within one type.
struct ShopPackageId {
    friend bool operator==(const ShopPackageId&, const ShopPackageId&) = default;

    player::EShopPackageType type = player::EShopPackageType::Package;
    std::string id;  // the id of a definition, of an ad offer's reward, or of a special offer's event
};

// Something that the shop shows or sells.
struct ShopPackage {
    ShopPackage(ShopPackageId identity, player::ShopPackageCost cost, player::ShopPackageDescription description,
                std::shared_ptr<const AShopPackageContext> context, const std::string& stateName,
                bool hasLifetime = false)
        : identity(std::move(identity)),
          cost(std::move(cost)),
          description(std::move(description)),
          context(std::move(context)),
          state(stateName, hasLifetime) {}
    ShopPackage(const player::ShopPackageDefinition& definition, const std::string& stateName);

    template<class T> bool HasContext() const { return GetContext<T>() != nullptr; }
    template<class T> const T* GetContext() const { return dynamic_cast<const T*>(context.get()); }  // or null

    const ShopPackageId identity;
    player::ShopPackageCost cost;
    const player::ShopPackageDescription description;
    const std::shared_ptr<const AShopPackageContext> context;  // null if the package shows no contents
    ShopPackageState state;
    const player::InAppPurchaseDefinition* product = nullptr;  // only for packages that cost real money
    std::string offerUid;                                      // the uid of a special offer's event
};

using SharedPackage = std::shared_ptr<ShopPackage>;

// Texts that say how to unlock a package.
struct LockTexts {
    ui::SharedText label;   // short enough for its card
    ui::SharedText reason;  // a sentence
};
LockTexts GetLockTexts(const ShopPackage& package);

enum class EShopPurchaseLocation { Shop, EventPassDialog, PromoDialog };

struct ShopPurchaseRequest {
    SharedPackage package;
    EShopPurchaseLocation location = EShopPurchaseLocation::Shop;
    // True: currencies are also shown in the rewards dialog instead of flying to their counter.
    bool forceRewardDialog = false;
};

struct ShopPurchaseResult {
    SharedPackage package;
    EShopPurchaseLocation location = EShopPurchaseLocation::Shop;
    std::shared_ptr<player::Reward> reward;  // null if the purchase failed
};

}
