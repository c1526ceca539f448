#pragma once

#include <vector>

#include "engine/component.h"
#include "meta/shop/packages/package_selectors.h"

namespace quintara::player {
class ShopPackageDefinition;
}

namespace quintara::meta {

// For developers: runs a selector with the settings below, and shows the best package in the shop.
class ShopPackDebugger : public engine::Component {
public:
    static void Describe(engine::Description<ShopPackDebugger>& d);

    void FindEmote() { Show(EmoteSelector(hero, emote)); }
    void FindCurrency();
    void FindSpellPoints() { Show(SpellPointSelector(hero, spell)); }
    void FindHeroUnlock() { Show(HeroUnlockSelector(hero)); }
    void FindUnlockTokens() { Show(UnlockTokenSelector()); }

private:
    std::vector<SharedPackage> GetPackages() const;
    void Show(ShopPackageSelector selector) const;

    bool useRealPackages = true;
    std::vector<const player::ShopPackageDefinition*> packageDefs;  // in place of the real ones
    bool purchaseableOnly = true, preferFree = false;
    const player::CharacterDefinition* hero = nullptr;
    const match::SpellDefinition* spell = nullptr;
    const player::EmoteDefinition* emote = nullptr;
    const CurrencyDefinition* currency = nullptr;
    int requiredCurrencyAmount = 0;
    int limit = 1;
};

}
