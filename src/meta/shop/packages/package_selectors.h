#pragma once

#include <functional>
#include <vector>

#include "engine/time.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::match {
class SpellVO;
}

namespace quintara::meta {

// Picks the packages that fit a need, the best one first.
struct ShopPackageSelector {
    std::vector<SharedPackage> Select(const std::vector<SharedPackage>& packages) const;

    std::function<bool(const ShopPackage&)> isAllowed;
    std::vector<std::function<std::int64_t(const ShopPackage&)>> order;  // smaller first; the next one breaks ties
    bool preferFree = true;                                              // among those that fit equally well
    bool purchaseableOnly = true;
};

ShopPackageSelector CurrencySelector(const CurrencyDefinition& currency, int requiredAmount);
ShopPackageSelector EmoteSelector(const player::CharacterDefinition* hero, const player::EmoteDefinition* emote);
ShopPackageSelector EventPassSelector(engine::TimeSpan requiredTime);
ShopPackageSelector HeroUnlockSelector(const player::CharacterDefinition* hero);
ShopPackageSelector SpellPointSelector(const player::CharacterDefinition* hero, const match::SpellDefinition* spell);
ShopPackageSelector SpellPointSelector(const match::SpellVO& spell);
ShopPackageSelector UnlockTokenSelector();

}
