#pragma once

#include "meta/shop/packages/shop_packages.h"

// Every package is bought or collected along one way: a screen dispatches BuyShopPackageSignal, the command checks
// whether the player can have the package, the backend pays, and ShopPurchaseFinishedSignal ends the purchase.
namespace quintara::meta {

// The core context binds it to BuyShopPackageSignal.
void BuyShopPackageCommand(const ShopPurchaseRequest& request);

// False while the package is locked, sold out or on its cooldown, or without internet. The player is told why.
bool CheckAvailability(const ShopPackage& package);

// Belongs to a purchase whose reward is shown in the rewards dialog, and ends it when that dialog has closed.
class ShopPurchaseHandle {
public:
    explicit ShopPurchaseHandle(const ShopPurchaseRequest& request) : result{request.package, request.location} {}

    void SetReward(std::shared_ptr<Reward> reward) { result.reward = std::move(reward); }
    void Trigger() const;

private:
    ShopPurchaseResult result;
};

}
