#pragma once

#include <vector>

#include "engine/component.h"
#include "meta/shop/packages/package_selectors.h"

namespace quintara::player {
class ShopPackageDefinition;
}

namespace quintara::cheats {

// For developers: runs a selector with the settings below, and shows the best package in the shop.
class ShopPackDebugger : public engine::Component {
public:
    static void Describe(engine::Description<ShopPackDebugger>& d);

    void FindEmote() { Show(meta::EmoteSelector(hero, emote)); }
    void FindCurrency();
    void FindSpellPoints() { Show(meta::SpellPointSelector(hero, spell)); }
    void FindHeroUnlock() { Show(meta::HeroUnlockSelector(hero)); }
    void FindUnlockTokens() { Show(meta::UnlockTokenSelector()); }

private:
    std::vector<meta::SharedPackage> GetPackages() const;
    void Show(meta::ShopPackageSelector selector) const;

    bool useRealPackages = true;
    std::vector<const player::ShopPackageDefinition*> packageDefs;  // if set, used instead of the catalogue
    bool purchaseableOnly = true, preferFree = false;
    const player::CharacterDefinition* hero = nullptr;
    const match::SpellDefinition* spell = nullptr;
    const player::EmoteDefinition* emote = nullptr;
    const player::CurrencyDefinition* currency = nullptr;
    int requiredCurrencyAmount = 0;
    int limit = 1;
};

}
