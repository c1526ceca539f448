#pragma once

#include "meta/shop/packages/shop_packages.h"

// Every package is bought or collected in the same way: a screen dispatches BuyShopPackageSignal, the command checks
// whether the player can have the package, the backend grants it, and ShopPurchaseFinishedSignal ends the purchase.
namespace quintara::meta {

// The core context binds it to BuyShopPackageSignal.
void BuyShopPackageCommand(const ShopPurchaseRequest& request);

// False if the package is locked, sold out or on cooldown, or if there is no internet. The player sees a message with
// the reason.
bool CheckAvailability(const ShopPackage& package);

// For a purchase whose reward is shown in the rewards dialog. It ends the purchase when that dialog has closed.
class ShopPurchaseHandle {
public:
    explicit ShopPurchaseHandle(const ShopPurchaseRequest& request) : result{request.package, request.location} {}

    void SetReward(std::shared_ptr<player::Reward> reward) { result.reward = std::move(reward); }
    void Trigger() const;

private:
    ShopPurchaseResult result;
};

}
