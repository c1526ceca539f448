#pragma once

#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "meta/shop/packages/shop_packages.h"
#include "player/shared/iap_records.h"

namespace quintara::meta {

class ShopInitializationStartedSignal : public engine::Signal<> {};              // followed by ShopServiceInitialized
class LoadedIAPPackages : public engine::Signal<std::vector<SharedPackage>> {};  // the packages that the store sells

// The stages of a purchase with real money: the player has tapped, the store has charged him, and the backend has
// granted the purchase or could not be reached.
class InitiateIAPurchaseSignal : public engine::Signal<SharedPackage> {};
class IAPSignal : public engine::Signal<player::IAPData, SharedPackage> {};
class IAPVerifiedSignal : public engine::Signal<player::IAPResult, SharedPackage> {};
class IAPFailedSignal : public engine::Signal<const std::exception&, player::IAPData, SharedPackage> {};

// Sells packages for money.
//
// A purchase that the store has taken money for is reported to the backend until it has paid, also after a restart.
// Each one dispatches BoughtShopPackageSignal when it is being reported, and then exactly one
// ShopPurchaseFinishedSignal, without a reward when it has failed.
class IShopService : public core::IService {
public:
    virtual std::string StoreAsString() const = 0;  // the backend's name for the store

    virtual void Init(const std::vector<const player::InAppPurchaseDefinition*>& products) = 0;
    virtual void ReInit() = 0;  // tries again after a failure
    bool IsInitialized() const { return isInitialized; }
    bool IsInitializing() const { return isInitializing; }  // waiting for the store's answer

    // The package must have a product. Errors are shown to the player.
    virtual void PurchaseProduct(const ShopPurchaseRequest& request) = 0;

    // With the store's prices.
    const std::vector<SharedPackage>& AvailablePackages() const { return availablePackages; }
    // Used until the store has answered.
    const std::vector<SharedPackage>& PreviewPackages() const { return previewPackages; }
    SharedPackage GetIAPPackage(const std::string& productId) const;  // from the available packages, or null

protected:
    std::vector<SharedPackage> availablePackages, previewPackages;
    bool isInitialized = false, isInitializing = false;
};

}
