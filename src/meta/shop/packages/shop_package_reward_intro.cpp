/*
 * Chooses the intro for a package by the class of its contents. Spellbooks and complex packs get
 * factories of their own; the rest share a simple factory that differs only in the intro type.
 */
#include "meta/shop/packages/shop_package_reward_intro.h"

#include "meta/rewards/intros/spellbook_reward_intro.h"
#include "meta/shop/packs/complex_pack_reward_intro.h"

namespace quintara::meta {

static ERewardIntroType IntroTypeOf(const ShopPackage& package) {
    using enum ERewardIntroType;
    if (package.HasContext<SpellpointShopPackageContext>()) return SpellPoints;
    if (package.HasContext<KeyShopPackageContext>()) return KeyPack;
    if (package.HasContext<EmoteShopPackageContext>() || package.HasContext<EmotePackShopPackageContext>())
        return Emote;
    // Contents not tested above, such as currency or skin fragments, and packages without contents
    // end up as Default.
    return package.HasContext<EventPassShopPackageContext>() ? EventPass : Default;
}

ShopPackageRewardIntroFactory::ShopPackageRewardIntroFactory(const SharedPackage& package) {
    // This also matches boosters, whose class derives from the spellbook one.
    if (const auto* const book = package->GetContext<SpellbookShopPackageContext>()) {
        SpellbookDefinition visuals;
        visuals.type = book->type;
        visuals.theme = book->theme;
        visuals.hero = book->hero;
        visuals.mana = book->mana;
        subFactory = std::make_unique<SpellbookRewardIntroFactory>(package->description.description.Create(), visuals);
    } else if (package->HasContext<ComplexShopPackageContext>()) {
        subFactory = std::make_unique<ComplexShopPackRewardIntroFactory>(package);
    } else {
        subFactory = std::make_unique<SimpleRewardIntroFactory>(IntroTypeOf(*package));
    }
}

}
