#pragma once

#include <memory>
#include <string>

#include "meta/shop/packs/pack_element.h"

namespace quintara::meta {

// The templates of the usual elements. Elements are reused.
struct ShopPackElementPool {
    static void Describe(engine::Description<ShopPackElementPool>& d);

    static ShopPackElement& Get(const std::string& elementTemplate);
    static void Pool(IShopPackElement* element);  // ignores those that bring a template of their own

    std::string booster, dynamic, eventPass, hardCurrency, softCurrency, credits, spellbook, spellPoint;  // paths
};

// Makes the elements of one kind of packages.
class IShopPackVisualsProvider : public virtual engine::Living {
public:
    static void Describe(engine::Description<IShopPackVisualsProvider>&) {}

    virtual IShopPackElement& Provide(const SharedPackage& package, const ShopPackElementPool& pool,
                                      engine::SceneObject& container) const = 0;
};

// Shows packages: a provider for each kind of contents.
class ShopPackElementBuilder : public engine::Asset {
public:
    static void Describe(engine::Description<ShopPackElementBuilder>& d);

    // Null when no provider fits the package's contents.
    IShopPackElement* Build(const SharedPackage& package, engine::SceneObject& container) const;
    const IShopPackVisualsProvider* GetProvider(const ShopPackage& package) const;

    ShopPackElementPool elementPool;
    // `adOffer` fills the fixed elements of the free packs, and is for no kind of contents.
    std::unique_ptr<IShopPackVisualsProvider> adOffer, complex, currency, skin, spellBook, boosterPack, spellPoints,
        keyPack, emote, emotePack, eventPass;
};

}
