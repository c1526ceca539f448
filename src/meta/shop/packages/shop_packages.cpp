/*
 * Builds packages from their authored definitions and chooses the texts for locked ones. The
 * constructor turns the numeric id into text and stores the result of ContextOf, from which
 * GetLockTexts later reads the required hero.
 */
#include "meta/shop/packages/shop_packages.h"

#include "player/character_definition.h"
#include "player/progress_definitions.h"

namespace quintara::meta {

template<class T> static std::shared_ptr<T> CopyAs(const AShopPackageContext* context) {
    const T* const original = dynamic_cast<const T*>(context);
    return original ? std::make_shared<T>(*original) : nullptr;
}

// The contents of spellbooks and complex packs are not authored with the package, but taken from its reward.
static std::shared_ptr<const AShopPackageContext> ContextOf(const player::ShopPackageDefinition& definition) {
    const AShopPackageContext* const context = definition.context;
    // The derived class has to be tried first, here and for area packs below. Copied as a plain
    // spellbook, a booster would lose the class by which screens recognize it.
    std::shared_ptr<SpellbookShopPackageContext> book = CopyAs<BoosterShopPackageContext>(context);
    if (!book) book = CopyAs<SpellbookShopPackageContext>(context);
    // Writes to the copy, so the authored asset keeps its values.
    if (book && definition.reward) book->CopyFromRewardDefinition(*definition.reward, true);
    if (book) return book;

    std::shared_ptr<ComplexShopPackageContext> pack = CopyAs<AreaPackShopPackageContext>(context);
    if (!pack) pack = CopyAs<ComplexShopPackageContext>(context);
    if (pack) pack->reward = definition.reward;
    if (pack) return pack;
    // This shared pointer has no owner: the authored context is not deleted with the package and
    // must outlive it. A null context stays null.
    return {std::shared_ptr<void>(), context};
}

ShopPackage::ShopPackage(const player::ShopPackageDefinition& definition, const std::string& stateName)
    : ShopPackage({definition.type, std::to_string(definition.Id())}, definition.cost, definition.description,
                  ContextOf(definition), stateName) {}

LockTexts GetLockTexts(const ShopPackage& package) {
    const auto texts = [](const char* label, const char* reason, auto... hero) {
        return LockTexts{ui::LocalizedText(label, hero...), ui::LocalizedText(reason, hero...)};
    };
    // The hero comes before the feature, since RefreshAreaPackages locks a package by its required
    // hero.
    if (const player::CharacterDefinition* const hero = GetRequiredHero(package.context.get())) {
        const ui::SharedText name = ui::LocalizedText(hero->details.characterName);
        return texts("label_shopPack_lockedHero", "label_shop_lockedHero", name);
    }
    switch (package.description.feature) {
        case app::EFeatures::SHOP_KEY_PACK:
            return texts("label_shopPack_lockedKeys", "label_shop_lockedKeys");
        case app::EFeatures::SHOP_IDLE_REWARD:
            return texts("label_shopPack_lockedSpellbook", "label_shop_lockedSpellbook");
        default:
            return texts("label_shopPack_locked", "label_shop_locked");
    }
}

}
