/*
 * Creates and fills the shop element for each kind of package contents. For the standard card,
 * `Provide` takes an element from the pool and `Setup` fills the parts that all packages share,
 * then `SetupWidget` of the concrete provider adds the item. Several of these dereference the
 * context of their kind directly, so the provider has to match the contents. Complex packs bypass
 * this path and instantiate a template of their own.
 */
#include "meta/shop/packs/pack_visuals.h"

#include <algorithm>

#include "match/players/mana_definition.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_definition.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/shop/packages/package_details_widgets.h"
#include "meta/shop/packages/spellbook_visuals.h"
#include "meta/shop/packs/complex_pack_element.h"
#include "meta/shop/packs/emote_container.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/character_definition.h"
#include "player/emotes.h"
#include "player/shared/currency_definition.h"

namespace quintara::meta {

using player::ERewardType;

// The item becomes a child of the element's anchor and is also registered with the item widget,
// which `Setup` clears before the next package is shown. The instance is returned so that the
// caller can configure it.
static engine::SceneObject& PlaceItem(ShopPackElement& element, const app::AssetReference& item) {
    auto& original = engine::The<engine::Assets>().LoadTemplate(item.MainAsset());
    auto& instance = engine::Instantiate(original, &element.ItemAnchor());
    element.Item().SetItem(instance);
    return instance;
}

static void SetCover(const ShopPackElement& element, const player::CharacterDefinition* hero) {
    // Without a hero the item widget gets an unset reference instead of a cover.
    element.Item().SetCoverAsync(hero ? hero->details.shopCoverReference : app::AssetReference());
}

IShopPackElement& ShopPackElementVisualsProvider::Provide(const SharedPackage& package, const ShopPackElementPool& pool,
                                                          engine::SceneObject& container) const {
    ShopPackElement& element = ShopPackElementPool::Get(ElementTemplate(*package, pool));
    element.SetParent(container, false);
    Setup(package, element);
    return element;
}

// Fills an element that may come from the pool with traces of another package, so the order
// counts: the package is stored first because `UpdatePackage` returns early without one, and the
// old item is cleared before `SetupWidget`, which may add none.
void ShopPackElementVisualsProvider::Setup(const SharedPackage& package, ShopPackElement& element) const {
    element.SetShopPackage(package);
    if (PriceTagWidget* const price = element.Price()) price->SetState(package->state);
    if (auto* const description = element.Description()) description->Setup(package->description, package->state);
    element.UpdatePackage();
    if (ShopPackStateWidget* const state = element.State()) state->Setup(*package);
    element.StackVisuals().SetStack(package->state);
    element.Item().Clear();  // removes the item of the previous package
    SetupWidget(*package, element);
}

// Credits, hard currency and soft currency have a card template each; a currency with another
// reward type gets `dynamic`.
const std::string& CurrencyVisualsProvider::ElementTemplate(const ShopPackage& package,
                                                            const ShopPackElementPool& pool) const {
    switch (package.GetContext<CurrencyShopPackageContext>()->currency->rewardType) {
        case ERewardType::CREDITS:
            return pool.credits;
        case ERewardType::HARD_CURRENCY:
            return pool.hardCurrency;
        case ERewardType::SOFT_CURRENCY:
            return pool.softCurrency;
        default:
            return pool.dynamic;
    }
}

void CurrencyVisualsProvider::SetupWidget(const ShopPackage& package, ShopPackElement& element) const {
    const auto& context = *package.GetContext<CurrencyShopPackageContext>();
    const app::AssetReference bunch = context.currency->GetBunchSizeTemplate(context.bunchSize);
    // A template for the bunch size takes precedence; the icon is the fallback.
    if (bunch.IsSet())
        PlaceItem(element, bunch);
    else
        element.Item().SetItem(context.currency->GetBunchSizeIcon(context.bunchSize));
}

void BoosterPackVisualsProvider::SetupWidget(const ShopPackage& package, ShopPackElement& element) const {
    const auto& context = *package.GetContext<SpellbookShopPackageContext>();
    // Without a hero or a booster pack reference the card stays without an item, since `Setup` has
    // just cleared it.
    if (context.hero && context.hero->details.boosterPackReference.IsSet())
        element.Item().SetItemAsync("BoosterPackVisuals", context.hero->details.boosterPackReference);
}

void SpellbookVisualsProvider::Describe(engine::Description<SpellbookVisualsProvider>& d) {
    using D = SpellbookVisualsProvider;
    d.Base<ShopPackElementVisualsProvider>().Fields<&D::spellbookBuilder, &D::spellbookWidget>();
}

void SpellbookVisualsProvider::SetupWidget(const ShopPackage& package, ShopPackElement& element) const {
    const auto& context = *package.GetContext<SpellbookShopPackageContext>();
    // If the builder returns null, neither an item nor a cover is set.
    if (auto book = spellbookBuilder->Build(context.type, context.hero, context.mana)) {
        PlaceItem(element, spellbookWidget).Get<ShopSpellbookWidget>()->SetSpellbook(std::move(book));
        SetCover(element, context.hero);
    }
}

void SpellpointsVisualsProvider::Describe(engine::Description<SpellpointsVisualsProvider>& d) {
    d.Base<ShopPackElementVisualsProvider>().Fields<&SpellpointsVisualsProvider::spellCard>();
}

void SpellpointsVisualsProvider::SetupWidget(const ShopPackage& package, ShopPackElement& element) const {
    const auto& context = *package.GetContext<SpellpointShopPackageContext>();
    const match::ManaDefinition* const mana = context.spell->manaType;
    // The lambda captures the pointer by value, so it stays usable after this method returns. A
    // spell without a mana type gets an empty sprite as its background.
    PlaceItem(element, spellCard).Get<match::SpellCardVisualizer>()->SetSpell(*context.spell, [mana] {
        return mana ? mana->shopCardBackground : engine::Sprite();
    });
    SetCover(element, context.character);
}

void EmotePackVisualsProvider::Describe(engine::Description<EmotePackVisualsProvider>& d) {
    using D = EmotePackVisualsProvider;
    d.Base<ShopPackElementVisualsProvider>().Fields<&D::emoteContainer>().OptionalFields<&D::elementTemplate>();
}

void EmotePackVisualsProvider::SetupWidget(const ShopPackage& package, ShopPackElement& element) const {
    // Serves a pack and a single emote alike: a pack of three yields three prefabs in the pack's
    // order, a single emote yields a list of one. With neither context the list is empty, which
    // the controller logs as an exception.
    std::vector<app::AssetReference> emotes;
    if (const auto* const pack = package.GetContext<EmotePackShopPackageContext>())
        for (const auto* const emote : pack->emotes) emotes.push_back(emote->prefab);
    else if (const auto* const single = package.GetContext<EmoteShopPackageContext>())
        emotes.push_back(single->emote->prefab);
    PlaceItem(element, emoteContainer).Get<ShopEmoteContainerController>()->Setup(std::move(emotes));
}

void EventPassVisualsProvider::Describe(engine::Description<EventPassVisualsProvider>& d) {
    d.Base<ShopPackElementVisualsProvider>().Fields<&EventPassVisualsProvider::eventPassWidget>();
}

void EventPassVisualsProvider::SetupWidget(const ShopPackage& package, ShopPackElement& element) const {
    const auto& context = *package.GetContext<EventPassShopPackageContext>();
    PlaceItem(element, eventPassWidget)
        .Get<ShopPackEventPassWidget>()
        ->SetColor(context.primaryColor, context.secondaryColor);
    if (auto* const description = element.Description()) description->SetNameColor(context.primaryColor);
}

void KeyPackVisualsProvider::Describe(engine::Description<KeyPackVisualsProvider>& d) {
    using D = KeyPackVisualsProvider;
    d.Base<ShopPackElementVisualsProvider>().Fields<&D::keyPackage, &D::heroKeyPackage>();
}

void KeyPackVisualsProvider::SetupWidget(const ShopPackage& package, ShopPackElement& element) const {
    const auto* const context = package.GetContext<KeyShopPackageContext>();
    // Keys without a hero, and packages without a key context, use the general template and no
    // cover.
    const player::CharacterDefinition* const hero = context ? context->hero : nullptr;
    PlaceItem(element, hero ? heroKeyPackage : keyPackage);
    SetCover(element, hero);
}

void SkinFragmentVisualsProvider::Describe(engine::Description<SkinFragmentVisualsProvider>& d) {
    d.Base<ShopPackElementVisualsProvider>().Fields<&SkinFragmentVisualsProvider::item>();
}

void SkinFragmentVisualsProvider::SetupWidget(const ShopPackage& package, ShopPackElement& element) const {
    const auto& context = *package.GetContext<SkinFragmentShopPackageContext>();
    // The `item` template must contain an AsyncHeroAnchorUI, as the result is dereferenced
    // directly.
    auto& hero = *PlaceItem(element, item).GetBelow<AsyncHeroAnchorUI>();
    hero.SetSkinUI("SkinFragmentVisualsProvider", context.skin, context.hero ? context.hero->defaultSkin : nullptr);
}

void AdOfferVisualsProvider::RewardEntry::Describe(engine::Description<RewardEntry>& d) {
    d.Fields<&RewardEntry::rewardType, &RewardEntry::visuals, &RewardEntry::nameKey>();
}

void AdOfferVisualsProvider::Describe(engine::Description<AdOfferVisualsProvider>& d) {
    d.Base<ShopPackElementVisualsProvider>().Fields<&AdOfferVisualsProvider::entries>();
}

// An ad offer is judged by its first reward alone: [SOFT_CURRENCY, HERO_KEYS] gives SOFT_CURRENCY.
// An offer without rewards gives NONE, even if the package has other contexts, because this branch
// returns in both cases. Other packages are judged by their contexts, with spellbooks and spell
// points both counted as SPELL_POINTS.
static ERewardType GetMainRewardType(const ShopPackage& package) {
    if (const auto* const offer = package.GetContext<AdOfferShopPackageContext>()) {
        const bool hasReward = offer->reward && !offer->reward->rewardList.empty();
        return hasReward ? offer->reward->rewardList.front().rewardType : ERewardType::NONE;
    }
    if (const auto* const pack = package.GetContext<CurrencyShopPackageContext>()) return pack->currency->rewardType;
    if (package.HasContext<SpellbookShopPackageContext>() || package.HasContext<SpellpointShopPackageContext>())
        return ERewardType::SPELL_POINTS;
    return package.HasContext<KeyShopPackageContext>() ? ERewardType::HERO_KEYS : ERewardType::NONE;
}

void AdOfferVisualsProvider::SetupWidget(const ShopPackage& package, ShopPackElement& element) const {
    const auto entry = std::ranges::find(entries, GetMainRewardType(package), &RewardEntry::rewardType);
    // Without a matching entry the card keeps the texts from `Setup` and has no item.
    if (entry == entries.end()) return;
    if (auto* const description = element.Description()) description->SetNameText(ui::LocalizedText(entry->nameKey));
    PlaceItem(element, entry->visuals);
}

// This element is a fresh instance, not one from the pool, so `ShopPackElementPool::Pool` does not
// take it back. The template must have a ComplexShopPackElement, and the virtual `SetShopPackage`
// lets a subclass fill in its own texts.
IShopPackElement& ComplexPackVisualsProvider::Provide(const SharedPackage& package, const ShopPackElementPool&,
                                                      engine::SceneObject& container) const {
    const auto& context = *package->GetContext<ComplexShopPackageContext>();
    auto& original = engine::The<engine::Assets>().LoadTemplate(context.prefabPath);
    auto& element = *engine::Instantiate(original, &container).Get<ComplexShopPackElement>();
    element.Initialize();
    element.SetShopPackage(package, context.reward);
    // Such a template may hold any number of price tags and states, including none, so all of them
    // below the element are set.
    for (auto* const price : element.Object().GetAllBelow<PriceTagWidget>()) price->SetState(package->state);
    for (auto* const states : element.Object().GetAllBelow<ShopPackStateWidget>()) states->Setup(*package);
    return element;
}

}
