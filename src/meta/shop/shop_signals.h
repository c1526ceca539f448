#pragma once

#include "engine/signal.h"
#include "meta/shop/packages/shop_packages.h"
#include "player/currency.h"

namespace quintara::meta {

class ShopServiceInitialized : public engine::Signal<> {};  // the store has sent its products and prices

// The catalogue.
class UpdateShopPackagesSignal : public engine::Signal<> {};    // its packages have changed
class ShopPackOrderUpdatedSignal : public engine::Signal<> {};  // the order of the special offers has changed
class OpenedShopSignal : public engine::Signal<> {};            // the shop tab has got the focus

// These scroll the shop to a package: for a currency and the required amount, or for a category.
class HighlightShopCurrencySignal : public engine::Signal<player::ERewardType, int> {};
class HighlightShopCategorySignal : public engine::Signal<player::EShopPackageCategory> {};

// The stages of a purchase, from the tap until its reward has been presented.
class BuyShopPackageSignal : public engine::Signal<ShopPurchaseRequest> {};
class BoughtShopPackageSignal : public engine::Signal<SharedPackage, EShopPurchaseLocation> {
};  // the request is being sent
class ReceivedBoughtShopPackageSignal
    : public engine::Signal<SharedPackage, EShopPurchaseLocation, std::shared_ptr<player::Reward>> {};
class IdleRewardCollectedSignal : public engine::Signal<SharedPackage, std::shared_ptr<player::Reward>> {};
class HeroKeysCollectedSignal : public engine::Signal<std::string, std::shared_ptr<player::Reward>> {
};                                                                        // with the place where they were collected
class CollectingAdOfferSignal : public engine::Signal<SharedPackage> {};  // the request is being sent
class AdOfferCollectedSignal : public engine::Signal<SharedPackage, std::shared_ptr<player::Reward>> {};
class ShopPurchaseFinishedSignal : public engine::Signal<ShopPurchaseResult> {};

}
