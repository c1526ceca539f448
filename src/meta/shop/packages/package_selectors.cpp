/*
 * Ranks shop packages by how well they meet a need, such as an amount of currency, an emote or
 * points for a spell. Each factory function returns a ShopPackageSelector made of a filter and a
 * list of sort keys, where a smaller value is better. Select runs the filter, builds one key
 * vector per package, adds payment type and category as tie-breakers, and sorts. The key functions
 * read contexts without a null check where the filter has already made sure that they exist.
 */
#include "meta/shop/packages/package_selectors.h"

#include <algorithm>
#include <limits>

#include "match/spells/owned_spell.h"
#include "player/hero.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

static int PaymentOrder(const ShopPackage& package) {
    switch (package.cost.paymentType) {
        case player::EShopPaymentType::Free:
            return 0;
        case player::EShopPaymentType::Ad:
            return 1;
        case player::EShopPaymentType::SoftCurrency:
            return 2;
        case player::EShopPaymentType::HardCurrency:
            return 3;
        case player::EShopPaymentType::IAP:
            return 4;
    }
    return 5;
}

static std::ptrdiff_t CategoryOrder(const ShopPackage& package) {
    using enum player::EShopPackageCategory;
    constexpr player::EShopPackageCategory order[] = {AreaPack, BoosterPacks, Specials,     SpellOffers, Spellbooks,
                                                      Emotes,   HardCurrency, SoftCurrency, Runes,       Free};
    // The position in the array is the sort value: AreaPack gives 0, Free gives 9, and a category
    // that is not listed gives 10 and comes last.
    return std::ranges::find(order, package.description.category) - order;
}

std::vector<SharedPackage> ShopPackageSelector::Select(const std::vector<SharedPackage>& packages) const {
    std::vector<std::pair<std::vector<std::int64_t>, SharedPackage>> found;
    for (const SharedPackage& package : packages) {
        if (purchaseableOnly && package->state.GetState() != EPackageState::Purchaseable) continue;
        // Has to run before the keys are computed, because functions in `order` may follow context
        // pointers that only this filter has checked.
        if (!isAllowed(*package)) continue;
        std::vector<std::int64_t> key;
        for (const auto& value : order) key.push_back(value(*package));
        // The minus sign reverses the payment order: without preferFree, IAP gives -4 and comes
        // before Free with 0.
        key.push_back(preferFree ? PaymentOrder(*package) : -PaymentOrder(*package));
        key.push_back(CategoryOrder(*package));
        found.emplace_back(std::move(key), package);
    }
    // The vectors have equal length and are compared element by element, so {0, 3, 6} comes before
    // {700, 0, 6}. Packages with equal keys keep their order from the input.
    std::ranges::stable_sort(found, {}, [](const auto& entry) { return entry.first; });
    std::vector<SharedPackage> selected;
    for (auto& entry : found) selected.push_back(std::move(entry.second));
    return selected;
}

template<class... T> static bool HasOneOf(const ShopPackage& package) { return (package.HasContext<T>() || ...); }

// The value to sort by. Amounts that cover the requirement come first, the smallest surplus before larger ones. Then
// come the others, the largest amount first.
static std::int64_t Surplus(std::int64_t amount, std::int64_t required) {
    constexpr std::int64_t never = std::numeric_limits<std::int64_t>::max() / 2;
    // For 500 required, amounts of 500, 1200, 300 and 100 give 0, 700, never - 300 and never -
    // 100, so they are sorted in just that order.
    return amount >= required ? amount - required : never - amount;
}

// The filter captures the currency by reference and compares its address, so the definition must
// outlive the selector.
ShopPackageSelector CurrencySelector(const player::CurrencyDefinition& currency, int requiredAmount) {
    const auto isOfCurrency = [&currency](const ShopPackage& package) {
        const auto* const context = package.GetContext<CurrencyShopPackageContext>();
        return context && context->currency == &currency;
    };
    const auto surplus = [=](const ShopPackage& package) {
        // A negative requirement counts as 0. Each amount then covers it, and the smallest package
        // comes first.
        return Surplus(package.GetContext<CurrencyShopPackageContext>()->amount, std::max(requiredAmount, 0));
    };
    return {isOfCurrency, {surplus}};
}

ShopPackageSelector EmoteSelector(const player::CharacterDefinition* hero, const player::EmoteDefinition* emote) {
    const auto isOfOtherHero = [=](const ShopPackage& package) {
        const auto* const single = package.GetContext<EmoteShopPackageContext>();
        return hero && (single ? single->hero : package.GetContext<EmotePackShopPackageContext>()->hero) != hero;
    };
    // False sorts before true, so packages with the wanted emote lead, whether it is sold alone or
    // in a pack. The hero only decides between packages that are equal in this. A null emote or
    // hero makes its key the same for all packages.
    const auto lacksEmote = [=](const ShopPackage& package) {
        if (!emote) return false;
        if (const auto* const single = package.GetContext<EmoteShopPackageContext>()) return single->emote != emote;
        return !std::ranges::count(package.GetContext<EmotePackShopPackageContext>()->emotes, emote);
    };
    return {HasOneOf<EmoteShopPackageContext, EmotePackShopPackageContext>, {lacksEmote, isOfOtherHero}};
}

ShopPackageSelector EventPassSelector(engine::TimeSpan requiredTime) {
    const auto surplus = [=](const ShopPackage& package) {
        const auto required = static_cast<std::int64_t>(requiredTime.TotalSeconds());
        return Surplus(package.GetContext<EventPassShopPackageContext>()->durationInSeconds, required);
    };
    return {HasOneOf<EventPassShopPackageContext>, {surplus}};
}

// The value to sort by: -1 if the pack has runes of this hero, 0 if its runes are for a hero who is drawn later, 1
// otherwise.
static int UnlockValue(const ShopPackage& package, const player::CharacterDefinition* hero) {
    const auto* const context = package.GetContext<AreaPackShopPackageContext>();
    if (!context || !context->reward) return 1;
    const auto& pairs = context->reward->rewardList;
    const auto runes = std::ranges::find(pairs, player::ERewardType::HERO_RUNES, &player::RewardPair::rewardType);
    if (runes == pairs.end()) return 1;
    // An empty list names no hero. Without a wanted hero such a pack is the best match, and packs
    // that name their heroes get 1.
    if (runes->definedRewards.empty()) return hero ? 0 : -1;
    return hero && std::ranges::count(runes->definedRewards, hero, &player::DefinedReward::definition) ? -1 : 1;
}

ShopPackageSelector HeroUnlockSelector(const player::CharacterDefinition* hero) {
    const auto value = [=](const ShopPackage& package) { return UnlockValue(package, hero); };
    // Packs with the value 1 are dropped, so only -1 and 0 are left to sort. UnlockValue checks
    // the context itself, which is why no other filter is needed.
    return {[=](const ShopPackage& package) { return value(package) < 1; }, {value}};
}

ShopPackageSelector SpellPointSelector(const player::CharacterDefinition* hero, const match::SpellDefinition* spell) {
    const auto heroValue = [=](const ShopPackage& package) {
        const auto* const book = package.GetContext<SpellbookShopPackageContext>();
        // Without a hero, only books that are open to any hero get -1. With a hero, his own points
        // and books get -1, open books 0, and what belongs to others 1.
        if (!hero) return book && !book->hero ? -1 : 1;
        if (!book) return package.GetContext<SpellpointShopPackageContext>()->character == hero ? -1 : 1;
        if (!book->hero) return 0;
        return book->hero == hero ? -1 : 1;
    };
    const auto spellValue = [=](const ShopPackage& package) {
        // For a wanted spell the order is its own points, then books, then points for other
        // spells. Without one, books come first.
        if (package.HasContext<SpellbookShopPackageContext>()) return spell ? 0 : -1;
        return spell && package.GetContext<SpellpointShopPackageContext>()->spell == spell ? -1 : 1;
    };
    // Reached only by packages that tie on hero and spell; those that also have a
    // BoosterShopPackageContext go first.
    const auto packageValue = [](const ShopPackage& package) {
        if (package.HasContext<BoosterShopPackageContext>()) return -1;
        return package.HasContext<SpellbookShopPackageContext>() ? 0 : 1;
    };
    return {HasOneOf<SpellpointShopPackageContext, SpellbookShopPackageContext>, {heroValue, spellValue, packageValue}};
}

ShopPackageSelector SpellPointSelector(const match::SpellVO& spell) {
    // The spell must be attached to a hero, since both owner links are followed without a check.
    return SpellPointSelector(&spell.owner->owner->Definition(), spell.SpellDefinition());
}

ShopPackageSelector UnlockTokenSelector() { return {HasOneOf<SpellbookShopPackageContext>, {}}; }

}
