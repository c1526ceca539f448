#pragma once

#include "engine/signal.h"
#include "meta/shop/packages/shop_packages.h"
#include "player/currency.h"

namespace quintara::meta {

class ShopServiceInitialized : public engine::Signal<> {};  // the store has told its products and prices

// The catalogue.
class UpdateShopPackagesSignal : public engine::Signal<> {};    // its packages have changed
class ShopPackOrderUpdatedSignal : public engine::Signal<> {};  // the special offers were sorted again
class OpenedShopSignal : public engine::Signal<> {};            // the shop tab has the focus

// These lead the player to a place in the shop: a currency of which so much is missing, or a category.
class HighlightShopCurrencySignal : public engine::Signal<player::ERewardType, int> {};
class HighlightShopCategorySignal : public engine::Signal<EShopPackageCategory> {};

// A purchase, from the tap to the end of its reward's presentation.
class BuyShopPackageSignal : public engine::Signal<ShopPurchaseRequest> {};
class BoughtShopPackageSignal : public engine::Signal<SharedPackage, EShopPurchaseLocation> {};  // it is being sent
class ReceivedBoughtShopPackageSignal
    : public engine::Signal<SharedPackage, EShopPurchaseLocation, std::shared_ptr<Reward>> {};
class IdleRewardCollectedSignal : public engine::Signal<SharedPackage, std::shared_ptr<Reward>> {};
class HeroKeysCollectedSignal : public engine::Signal<std::string, std::shared_ptr<Reward>> {};  // and where
class CollectingAdOfferSignal : public engine::Signal<SharedPackage> {};                         // it is being sent
class AdOfferCollectedSignal : public engine::Signal<SharedPackage, std::shared_ptr<Reward>> {};
class ShopPurchaseFinishedSignal : public engine::Signal<ShopPurchaseResult> {};

}
