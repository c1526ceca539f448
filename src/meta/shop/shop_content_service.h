#pragma once

#include <set>
#include <utility>

#include "core/messaging/binding.h"
#include "meta/shop/packages/package_selectors.h"
#include "player/currency.h"

namespace quintara::meta {

// Tells other screens what the shop sells, so that they can send the player there.
class ShopContentService : public core::IService {
public:
    ShopContentService();

    // The category that sells this type.
    static player::EShopPackageCategory GetShopCategoryByRewardType(player::ERewardType type);

    // Also true if the package can't be bought at the moment.
    bool IsHeroPurchasable(const player::CharacterDefinition& hero) const { return purchasableHeroes.contains(&hero); }
    bool IsEmotePurchasable(const player::EmoteDefinition& emote) const { return purchasableEmotes.contains(&emote); }
    bool IsSpellPurchaseable(const player::CharacterDefinition& hero, const match::SpellDefinition& spell) const {
        return purchasableSpells.contains({&hero, &spell});
    }
    bool IsSpellPurchaseable(const match::SpellVO& spell) const;

    int GetCollectableIdleRewardCount() const;
    int GetCollectableAdOfferCount() const;
    bool CanCollectKeys() const;

    SharedPackage GetBestFittingPackage(const ShopPackageSelector& selector) const;  // or null
    bool IsPackageAvailable(const ShopPackageSelector& selector) const {
        return GetBestFittingPackage(selector) != nullptr;
    }

private:
    void UpdateAvailablePurchases();

    std::set<const player::CharacterDefinition*> purchasableHeroes;
    std::set<const player::EmoteDefinition*> purchasableEmotes;
    std::set<std::pair<const player::CharacterDefinition*, const match::SpellDefinition*>> purchasableSpells;
};

}
