#pragma once

#include "engine/assets.h"
#include "engine/component.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {
class ShopPackElementBuilder;
}

namespace quintara::cheats {

// Sample packages that no shop sells. They share price, description and state, and there is one for each kind of
// content.
class SampleShopPackages : public engine::Asset {
public:
    static void Describe(engine::Description<SampleShopPackages>& d);

    player::ShopPackageCost cost;
    player::ShopPackageDescription description;
    int stackSize = meta::ShopPackageState::unlimited;
    int cooldown = 0, lifeTime = 0;  // in seconds; a lifetime of 0 means forever
    bool isLocked = false;
    const meta::CurrencyShopPackageContext* currency = nullptr;
    const meta::KeyShopPackageContext* keys = nullptr;
    const meta::SkinFragmentShopPackageContext* skin = nullptr;
    const meta::SpellbookShopPackageContext* spellbook = nullptr;
    const meta::SpellpointShopPackageContext* spellPoints = nullptr;
};

// Shows a package below its object, as the shop would show it.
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
    void Build(const player::ShopPackageCost& cost, const player::ShopPackageDescription& description,
               const meta::AShopPackageContext* contents) const;

    const player::ShopPackageDefinition* definition = nullptr;
    const SampleShopPackages* samples = nullptr;            // by default those of cheats/shop_packages.json
    const meta::ShopPackElementBuilder* builder = nullptr;  // the same as in the shop
};

}
