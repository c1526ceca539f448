#pragma once

#include <memory>
#include <vector>

#include "app/features/feature_service.h"
#include "core/messaging/binding.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::player {
class AreaDefinition;
struct User;
}

namespace quintara::meta {

struct Event;

// The catalogue: all packages that the shop shows in the player's area.
class ShopPackageService : public core::IService {
public:
    ShopPackageService();

    // The free packs, the area's packages, those for money, the special offers, and the ad offers.
    std::vector<SharedPackage> GetShopPackages() const;
    const std::vector<SharedPackage>& GetDynamicPackages() const { return dynamicPackages; }  // the special offers
    bool RemoveExpiredOffers();                                               // false when there were none
    void UpdateDynamicPackageOrder();                                         // by their priority, highest first
    SharedPackage GetKeyPackage() const { return keyPackage; }                // null before a user was loaded
    SharedPackage GetIdleRewardPackage() const { return idleRewardPackage; }  // the same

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
    void RefreshAreaPackages(const player::User& user);

    const player::AreaDefinition* currentArea = nullptr;
    SharedPackage keyPackage, idleRewardPackage;
    std::vector<SharedPackage> areaPackages, iapPackages, dynamicPackages, adOffers;
};

}
