#pragma once

#include <functional>
#include <vector>

#include "engine/time.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::match {
class SpellVO;
}

namespace quintara::meta {

// Selects the packages that meet a requirement, and sorts them from best to worst.
struct ShopPackageSelector {
    std::vector<SharedPackage> Select(const std::vector<SharedPackage>& packages) const;

    std::function<bool(const ShopPackage&)> isAllowed;
    std::vector<std::function<std::int64_t(const ShopPackage&)>> order;  // sort keys, ascending; later ones break ties
    bool preferFree = true;  // if all keys are equal, free packages come first
    bool purchaseableOnly = true;
};

ShopPackageSelector CurrencySelector(const player::CurrencyDefinition& currency, int requiredAmount);
ShopPackageSelector EmoteSelector(const player::CharacterDefinition* hero, const player::EmoteDefinition* emote);
ShopPackageSelector EventPassSelector(engine::TimeSpan requiredTime);
ShopPackageSelector HeroUnlockSelector(const player::CharacterDefinition* hero);
ShopPackageSelector SpellPointSelector(const player::CharacterDefinition* hero, const match::SpellDefinition* spell);
ShopPackageSelector SpellPointSelector(const match::SpellVO& spell);
ShopPackageSelector UnlockTokenSelector();

}
