#pragma once

#include <memory>
#include <vector>

#include "app/features/feature_service.h"
#include "core/messaging/binding.h"
#include "meta/shop/shop_packages.h"

namespace quintara::player {
class AreaDefinition;
struct User;
}

namespace quintara::meta {

// The catalogue: all packages that the shop shows in the player's area.
class ShopPackageService : public core::IService {
public:
    ShopPackageService();

    // The free packs, the area's packages, those for money, the special offers, and the ad offers.
    std::vector<SharedPackage> GetShopPackages() const;
    bool RemoveExpiredOffers() { return false; }  // false when there were none
    SharedPackage GetKeyPackage() const { return keyPackage; }                // null before a user was loaded
    SharedPackage GetIdleRewardPackage() const { return idleRewardPackage; }  // the same

private:
    void Initialize(const player::User& user);
    void OnUserUpdated(const player::User& user);
    void OnAreaChanged(int before, int now);
    void OnFeatureStatusChanged(app::EFeatures feature, app::EFeatureStatus status);
    void BuildAreaPackages(const player::AreaDefinition& area);
    void BuildAdOffers();
    void RefreshFreePacks(const player::User& user);
    void RefreshAreaPackages(const player::User& user);

    const player::AreaDefinition* currentArea = nullptr;
    SharedPackage keyPackage, idleRewardPackage;
    std::vector<SharedPackage> areaPackages, iapPackages, adOffers;
};

}
