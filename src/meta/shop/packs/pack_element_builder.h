#pragma once

#include <memory>
#include <string>

#include "meta/shop/packs/pack_element.h"

namespace quintara::meta {

// The templates of the standard elements, and a pool to reuse them.
struct ShopPackElementPool {
    static void Describe(engine::Description<ShopPackElementPool>& d);

    static ShopPackElement& Get(const std::string& elementTemplate);
    static void Pool(IShopPackElement* element);  // ignores elements with a template of their own

    std::string booster, dynamic, eventPass, hardCurrency, softCurrency, credits, spellbook,
        spellPoint;  // paths of the templates
};

// Creates the elements for one kind of package contents.
class IShopPackVisualsProvider : public virtual engine::Living {
public:
    static void Describe(engine::Description<IShopPackVisualsProvider>&) {}

    virtual IShopPackElement& Provide(const SharedPackage& package, const ShopPackElementPool& pool,
                                      engine::SceneObject& container) const = 0;
};

// Creates elements for packages. It has a provider for each kind of contents.
class ShopPackElementBuilder : public engine::Asset {
public:
    static void Describe(engine::Description<ShopPackElementBuilder>& d);

    // Null if there is no provider for the package's contents.
    IShopPackElement* Build(const SharedPackage& package, engine::SceneObject& container) const;
    const IShopPackVisualsProvider* GetProvider(const ShopPackage& package) const;

    ShopPackElementPool elementPool;
    // `adOffer` is not chosen by contents: it fills the fixed elements of the free packs.
    std::unique_ptr<IShopPackVisualsProvider> adOffer, complex, currency, skin, spellBook, boosterPack, spellPoints,
        keyPack, emote, emotePack, eventPass;
};

}
