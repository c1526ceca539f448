#pragma once

#include "core/messaging/binding.h"
#include "meta/shop/packages/package_selectors.h"
#include "player/currency.h"

namespace quintara::meta {

// Tells other screens what the shop sells, so that they can send the player there.
class ShopContentService : public core::IService {
public:
    // The category that sells this type.
    static player::EShopPackageCategory GetShopCategoryByRewardType(player::ERewardType type);

    // Also true if the package is locked or on cooldown, but not if it is sold out.
    bool IsHeroPurchasable(const player::CharacterDefinition& hero) const;
    bool IsEmotePurchasable(const player::EmoteDefinition& emote) const;
    bool IsSpellPurchaseable(const player::CharacterDefinition& hero, const match::SpellDefinition& spell) const;
    bool IsSpellPurchaseable(const match::SpellVO& spell) const;

    int GetCollectableIdleRewardCount() const;
    int GetCollectableAdOfferCount() const;
    bool CanCollectKeys() const;

    SharedPackage GetBestFittingPackage(const ShopPackageSelector& selector) const;  // or null
    bool IsPackageAvailable(const ShopPackageSelector& selector) const {
        return GetBestFittingPackage(selector) != nullptr;
    }
};

}
