#pragma once

#include "engine/assets.h"
#include "engine/component.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {
class ShopPackElementBuilder;
}

namespace quintara::cheats {

// Packages that no shop sells: one price, description and state, with contents of each kind.
class SampleShopPackages : public engine::Asset {
public:
    static void Describe(engine::Description<SampleShopPackages>& d);

    meta::ShopPackageCost cost;
    meta::ShopPackageDescription description;
    int stackSize = meta::ShopPackageState::unlimited;
    int cooldown = 0, lifeTime = 0;  // in seconds; without a lifetime it stays
    bool isLocked = false;
    const meta::CurrencyShopPackageContext* currency = nullptr;
    const meta::KeyShopPackageContext* keys = nullptr;
    const meta::SkinFragmentShopPackageContext* skin = nullptr;
    const meta::SpellbookShopPackageContext* spellbook = nullptr;
    const meta::SpellpointShopPackageContext* spellPoints = nullptr;
};

// Shows below its object how the shop would present a package.
class ShopPackBuilderDebugger : public engine::Component {
public:
    static void Describe(engine::Description<ShopPackBuilderDebugger>& d);

    void BuildDefinition();
    void BuildCurrency() { Build(samples->currency); }
    void BuildKeyPack() { Build(samples->keys); }
    void BuildSkinPack() { Build(samples->skin); }
    void BuildSpellbook() { Build(samples->spellbook); }
    void BuildSpellPointPack() { Build(samples->spellPoints); }

protected:
    void OnCreated() override;

private:
    void Build(const meta::AShopPackageContext* contents) const;
    void Build(const meta::ShopPackageCost& cost, const meta::ShopPackageDescription& description,
               const meta::AShopPackageContext* contents) const;

    const player::ShopPackageDefinition* definition = nullptr;
    const SampleShopPackages* samples = nullptr;            // those of cheats/shop_packages.json unless it names others
    const meta::ShopPackElementBuilder* builder = nullptr;  // that of the shop, too
};

}
