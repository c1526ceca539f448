#pragma once

#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "meta/shop/iap_records.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {

class ShopInitializationStartedSignal : public engine::Signal<> {};              // ShopServiceInitialized follows
class LoadedIAPPackages : public engine::Signal<std::vector<SharedPackage>> {};  // those that the store sells

// The stages of a purchase for money: the player has tapped, the store has taken the money, and the backend has paid or
// could not be asked.
class InitiateIAPurchaseSignal : public engine::Signal<SharedPackage> {};
class IAPSignal : public engine::Signal<IAPData, SharedPackage> {};
class IAPVerifiedSignal : public engine::Signal<IAPResult, SharedPackage> {};
class IAPFailedSignal : public engine::Signal<const std::exception&, IAPData, SharedPackage> {};

// Sells packages for money.
//
// A purchase that the store has taken money for is reported to the backend until it has paid, also after a restart.
// Each one dispatches BoughtShopPackageSignal when it is being reported, and then exactly one
// ShopPurchaseFinishedSignal, without a reward when it has failed.
class IShopService : public core::IService {
public:
    virtual std::string StoreAsString() const = 0;  // as the backend knows it

    virtual void Init(const std::vector<const player::InAppPurchaseDefinition*>& products) = 0;
    virtual void ReInit() = 0;  // after a failure
    bool IsInitialized() const { return isInitialized; }
    bool IsInitializing() const { return isInitializing; }  // waits for the store's answer

    // The package must have a product. Whatever goes wrong is shown to the player.
    virtual void PurchaseProduct(const ShopPurchaseRequest& request) = 0;

    const std::vector<SharedPackage>& AvailablePackages() const { return availablePackages; }  // at the store's prices
    const std::vector<SharedPackage>& PreviewPackages() const { return previewPackages; }  // until the store answers
    SharedPackage GetIAPPackage(const std::string& productId) const;                       // an available one, or null

protected:
    std::vector<SharedPackage> availablePackages, previewPackages;
    bool isInitialized = false, isInitializing = false;
};

}
