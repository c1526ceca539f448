/*
 * Chooses a provider by the contexts that a package carries and lets it create the element, and
 * gives access to the pool of standard elements. `Build` hands the pool's template paths to the
 * provider; a standard provider takes its element from `Get`, and `Pool` is the way back.
 */
#include "meta/shop/packs/pack_element_builder.h"

#include "core/pools/template_pool.h"

namespace quintara::meta {

void ShopPackElementPool::Describe(engine::Description<ShopPackElementPool>& d) {
    using D = ShopPackElementPool;
    d.Fields<&D::booster, &D::dynamic, &D::eventPass, &D::hardCurrency, &D::softCurrency, &D::credits, &D::spellbook,
             &D::spellPoint>();
}

// The template must have a ShopPackElement, since the result is dereferenced directly.
ShopPackElement& ShopPackElementPool::Get(const std::string& elementTemplate) {
    return *core::TemplatePool::Get(&engine::The<engine::Assets>().LoadTemplate(elementTemplate))
                ->Get<ShopPackElement>();
}

void ShopPackElementPool::Pool(IShopPackElement* element) {
    // The cast also yields null for a null element. A ComplexShopPackElement fails it too, so it
    // is not pooled and its owner has to dispose of it.
    if (dynamic_cast<ShopPackElement*>(element)) core::TemplatePool::Pool(element);
}

void ShopPackElementBuilder::Describe(engine::Description<ShopPackElementBuilder>& d) {
    using D = ShopPackElementBuilder;
    d.Base<Asset>()
        .Fields<&D::elementPool, &D::adOffer, &D::complex, &D::currency, &D::skin, &D::spellBook, &D::boosterPack,
                &D::spellPoints, &D::keyPack, &D::emote, &D::emotePack, &D::eventPass>();
}

IShopPackElement* ShopPackElementBuilder::Build(const SharedPackage& package, engine::SceneObject& container) const {
    const IShopPackVisualsProvider* const provider = GetProvider(*package);
    // Null both for contents without a case below and for a provider that is not set in the asset.
    return provider ? &provider->Provide(package, elementPool, container) : nullptr;
}

// The order matters, because a booster pack also counts as a spellbook.
const IShopPackVisualsProvider* ShopPackElementBuilder::GetProvider(const ShopPackage& package) const {
    if (package.HasContext<ComplexShopPackageContext>()) return complex.get();
    if (package.HasContext<CurrencyShopPackageContext>()) return currency.get();
    // BoosterPackVisualsProvider reads the SpellbookShopPackageContext too, so testing for a
    // spellbook first would give booster packs the view of a spellbook.
    if (package.HasContext<BoosterShopPackageContext>()) return boosterPack.get();
    if (package.HasContext<SpellbookShopPackageContext>()) return spellBook.get();
    if (package.HasContext<SpellpointShopPackageContext>()) return spellPoints.get();
    if (package.HasContext<SkinFragmentShopPackageContext>()) return skin.get();
    if (package.HasContext<KeyShopPackageContext>()) return keyPack.get();
    if (package.HasContext<EmoteShopPackageContext>()) return emote.get();
    if (package.HasContext<EmotePackShopPackageContext>()) return emotePack.get();
    if (package.HasContext<EventPassShopPackageContext>()) return eventPass.get();
    return nullptr;
}

}
