/*
 * Turns a shop package into a visible element, with one provider class per kind of contents.
 * ShopPackElementVisualsProvider carries the shared part behind Provide and Setup and leaves two
 * hooks to its subclasses: ElementTemplate picks the template string, usually a field of the pool,
 * and SetupWidget fills in what is specific to the contents. The methods that take a package are
 * const, so providers hold configuration such as asset references and not the state of a package.
 * ComplexPackVisualsProvider implements the interface directly and has neither hook.
 */
#pragma once

#include <vector>

#include "app/assets/asset_reference.h"
#include "meta/shop/packs/pack_element_builder.h"
#include "player/currency.h"

namespace quintara::meta {

// Only a pointer to it is held below, so this declaration is enough; code that calls the builder
// needs its full definition.
class SpellbookVisualsBuilder;

// Fills in a standard element: first what all packages have in common, then what is specific to the kind of contents.
class ShopPackElementVisualsProvider : public IShopPackVisualsProvider {
public:
    static void Describe(engine::Description<ShopPackElementVisualsProvider>& d) { d.Base<IShopPackVisualsProvider>(); }

    // The result is a reference, so an implementation has no way to report that it made no
    // element.
    IShopPackElement& Provide(const SharedPackage& package, const ShopPackElementPool& pool,
                              engine::SceneObject& container) const override;
    // Not virtual: subclasses vary the result through the two hooks below and not by replacing
    // this method.
    void Setup(const SharedPackage& package,
               ShopPackElement& element) const;  // also works for elements that were not created here

protected:
    // Returns a reference, so an override has to name a string that outlives the call, such as a
    // field of the pool or of the provider, and not a temporary.
    virtual const std::string& ElementTemplate(const ShopPackage&, const ShopPackElementPool& pool) const {
        return pool.dynamic;
    }
    // Pure virtual, so each concrete provider has to supply it, whereas ElementTemplate may be
    // left at its default.
    virtual void SetupWidget(const ShopPackage& package, ShopPackElement& element) const = 0;
};

class CurrencyVisualsProvider : public ShopPackElementVisualsProvider {
public:
    static void Describe(engine::Description<CurrencyVisualsProvider>& d) { d.Base<ShopPackElementVisualsProvider>(); }

protected:
    // Keeps the package parameter, unlike the inline overrides in this header, so the template can
    // depend on what the package holds.
    const std::string& ElementTemplate(const ShopPackage& package, const ShopPackElementPool& pool) const override;
    void SetupWidget(const ShopPackage& package, ShopPackElement& element) const override;
};

class BoosterPackVisualsProvider : public ShopPackElementVisualsProvider {
public:
    static void Describe(engine::Description<BoosterPackVisualsProvider>& d) {
        d.Base<ShopPackElementVisualsProvider>();
    }

protected:
    const std::string& ElementTemplate(const ShopPackage&, const ShopPackElementPool& pool) const override {
        return pool.booster;
    }
    void SetupWidget(const ShopPackage& package, ShopPackElement& element) const override;
};

class SpellbookVisualsProvider : public ShopPackElementVisualsProvider {
public:
    static void Describe(engine::Description<SpellbookVisualsProvider>& d);

protected:
    const std::string& ElementTemplate(const ShopPackage&, const ShopPackElementPool& pool) const override {
        return pool.spellbook;
    }
    void SetupWidget(const ShopPackage& package, ShopPackElement& element) const override;

private:
    // Starts as null and is a plain pointer; this class declares no destructor and does not free
    // the builder.
    const SpellbookVisualsBuilder* spellbookBuilder = nullptr;
    app::AssetReference spellbookWidget;  // a ShopSpellbookWidget
};

class SpellpointsVisualsProvider : public ShopPackElementVisualsProvider {
public:
    static void Describe(engine::Description<SpellpointsVisualsProvider>& d);

protected:
    const std::string& ElementTemplate(const ShopPackage&, const ShopPackElementPool& pool) const override {
        return pool.spellPoint;
    }
    void SetupWidget(const ShopPackage& package, ShopPackElement& element) const override;

private:
    app::AssetReference spellCard;  // a SpellCardVisualizer
};

// For one or several emotes.
class EmotePackVisualsProvider : public ShopPackElementVisualsProvider {
public:
    static void Describe(engine::Description<EmotePackVisualsProvider>& d);

protected:
    const std::string& ElementTemplate(const ShopPackage&, const ShopPackElementPool& pool) const override {
        // Both branches name existing strings, so no copy is made. With an empty elementTemplate
        // the result is pool.dynamic; with "wide" it is "wide", whatever the pool contains.
        return elementTemplate.empty() ? pool.dynamic : elementTemplate;
    }
    void SetupWidget(const ShopPackage& package, ShopPackElement& element) const override;

private:
    app::AssetReference emoteContainer;  // a ShopEmoteContainerController
    std::string elementTemplate;         // if empty, the standard element is used
};

class EventPassVisualsProvider : public ShopPackElementVisualsProvider {
public:
    static void Describe(engine::Description<EventPassVisualsProvider>& d);

protected:
    const std::string& ElementTemplate(const ShopPackage&, const ShopPackElementPool& pool) const override {
        return pool.eventPass;
    }
    void SetupWidget(const ShopPackage& package, ShopPackElement& element) const override;

private:
    app::AssetReference eventPassWidget;  // a ShopPackEventPassWidget
};

class KeyPackVisualsProvider : public ShopPackElementVisualsProvider {
public:
    static void Describe(engine::Description<KeyPackVisualsProvider>& d);

protected:
    const std::string& ElementTemplate(const ShopPackage&, const ShopPackElementPool& pool) const override {
        // Key packs share the booster template with BoosterPackVisualsProvider, so a change to
        // that template affects both kinds.
        return pool.booster;
    }
    void SetupWidget(const ShopPackage& package, ShopPackElement& element) const override;

private:
    app::AssetReference keyPackage, heroKeyPackage;
};

// Does not override ElementTemplate and therefore uses pool.dynamic; the same holds for
// AdOfferVisualsProvider.
class SkinFragmentVisualsProvider : public ShopPackElementVisualsProvider {
public:
    static void Describe(engine::Description<SkinFragmentVisualsProvider>& d);

protected:
    void SetupWidget(const ShopPackage& package, ShopPackElement& element) const override;

private:
    app::AssetReference item;  // has an AsyncHeroAnchorUI
};

// Shows the first item of the offer's reward, with a picture for each type.
class AdOfferVisualsProvider : public ShopPackElementVisualsProvider {
public:
    struct RewardEntry {
        static void Describe(engine::Description<RewardEntry>& d);

        // An entry whose type was not filled in stays at NONE.
        player::ERewardType rewardType = player::ERewardType::NONE;
        app::AssetReference visuals;
        std::string nameKey;
    };

    static void Describe(engine::Description<AdOfferVisualsProvider>& d);

protected:
    void SetupWidget(const ShopPackage& package, ShopPackElement& element) const override;

private:
    // A plain list: the container itself neither sorts the entries nor rejects a second one with
    // the same rewardType.
    std::vector<RewardEntry> entries;
};

// Complex packages have an element of their own.
class ComplexPackVisualsProvider : public IShopPackVisualsProvider {
public:
    static void Describe(engine::Description<ComplexPackVisualsProvider>& d) { d.Base<IShopPackVisualsProvider>(); }

    // The shared Setup and its hooks are not inherited here, so the common steps of the standard
    // element do not apply by themselves.
    IShopPackElement& Provide(const SharedPackage& package, const ShopPackElementPool& pool,
                              engine::SceneObject& container) const override;
};

}
