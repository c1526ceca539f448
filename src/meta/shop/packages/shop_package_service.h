#pragma once

#include <memory>
#include <vector>

#include "app/features/feature_service.h"
#include "backend/shared/collection.h"
#include "core/messaging/binding.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::player {
class AreaDefinition;
struct User;
}

namespace quintara::meta {

struct Event;

backend::rules::Collection OwnCollection();  // of the local player

// The catalogue: all packages that the shop shows in the player's area.
class ShopPackageService : public core::IService {
public:
    ShopPackageService();

    // The free packs, the area's packages, the packages for real money, the special offers and the ad offers.
    std::vector<SharedPackage> GetShopPackages() const;
    const std::vector<SharedPackage>& GetDynamicPackages() const { return dynamicPackages; }  // the special offers
    bool RemoveExpiredOffers();                                               // returns whether there were any
    void UpdateDynamicPackageOrder();                                         // by descending priority
    SharedPackage GetKeyPackage() const { return keyPackage; }                // null until a user is loaded
    SharedPackage GetIdleRewardPackage() const { return idleRewardPackage; }  // null until a user is loaded

private:
    void Initialize(const player::User& user);
    void OnUserUpdated(const player::User& user);
    void OnAreaChanged(int before, int now);
    void OnFeatureStatusChanged(app::EFeatures feature, app::EFeatureStatus status);
    void BuildAreaPackages(const player::AreaDefinition& area);
    void BuildIapPackages();
    void OnStoreInitialized();
    void BuildAdOffers();
    void OnOfferStarted(const std::shared_ptr<Event>& event);
    void OnOfferEnded(const std::shared_ptr<Event>& event);
    void RefreshFreePacks(const player::User& user);
    void RefreshAreaPackages();

    const player::AreaDefinition* currentArea = nullptr;
    SharedPackage keyPackage, idleRewardPackage;
    std::vector<SharedPackage> areaPackages, iapPackages, dynamicPackages, adOffers;
};

}
