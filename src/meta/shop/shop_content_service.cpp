/*
 * Answers questions about the shop from the current package list, the local user's state and the
 * unlocked features. Nothing is cached, so each answer reflects the moment of the call. The
 * purchase checks share one search that skips sold-out packages and differ only in the package
 * context they look for. The collectable checks are stricter, as they tell what the player can
 * take right now.
 */
#include "meta/shop/shop_content_service.h"

#include <algorithm>

#include "app/features/feature_service.h"
#include "match/spells/owned_spell.h"
#include "meta/rewards/reward_helper.h"
#include "meta/shop/packages/shop_package_service.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

// `offers` decides whether a package contains the wanted item. It isn't called for packages that
// are out of stock.
template<class Offers> static bool IsAnyOnSale(const Offers& offers) {
    return std::ranges::any_of(GetService<ShopPackageService>()->GetShopPackages(), [&](const SharedPackage& package) {
        return package->state.GetState() != EPackageState::OutOfStock && offers(*package);
    });
}

// Looks only into area packs, where a hero counts as sold if one of the rewards is runes that name
// this very definition. A pack without a reward is passed over.
bool ShopContentService::IsHeroPurchasable(const player::CharacterDefinition& hero) const {
    const auto hasRunes = [&](const player::RewardPair& pair) {
        return pair.rewardType == player::ERewardType::HERO_RUNES &&
               std::ranges::count(pair.definedRewards, &hero, &player::DefinedReward::definition) > 0;
    };
    return IsAnyOnSale([&](const ShopPackage& package) {
        const auto* const pack = package.GetContext<AreaPackShopPackageContext>();
        return pack && pack->reward && std::ranges::any_of(pack->reward->rewardList, hasRunes);
    });
}

bool ShopContentService::IsEmotePurchasable(const player::EmoteDefinition& emote) const {
    return IsAnyOnSale([&](const ShopPackage& package) {
        const auto* const offer = package.GetContext<EmoteShopPackageContext>();
        return offer && offer->emote == &emote;
    });
}

// Hero and spell must match in the same package, so points for this spell on another hero don't
// count.
bool ShopContentService::IsSpellPurchaseable(const player::CharacterDefinition& hero,
                                             const match::SpellDefinition& spell) const {
    return IsAnyOnSale([&](const ShopPackage& package) {
        const auto* const points = package.GetContext<SpellpointShopPackageContext>();
        return points && points->character == &hero && points->spell == &spell;
    });
}

// The spell needs an owner, which supplies the hero, and a definition, as both are dereferenced
// without a check.
bool ShopContentService::IsSpellPurchaseable(const match::SpellVO& spell) const {
    return IsSpellPurchaseable(spell.owner->owner->Definition(), *spell.SpellDefinition());
}

static bool IsUnlocked(app::EFeatures feature) {
    return GetService<app::FeatureService>()->HasStatus(feature, app::EFeatureStatus::UNLOCKED);
}

// Stacks that are already stored count as 0 while the feature is locked.
int ShopContentService::GetCollectableIdleRewardCount() const {
    if (!IsUnlocked(app::EFeatures::SHOP_IDLE_REWARD)) return 0;
    return player::LocalUser().idleRewardStorage.currentStackCount.Value();
}

// Unlike the purchase checks, this leaves out offers that are locked or on cooldown.
int ShopContentService::GetCollectableAdOfferCount() const {
    const auto packages = GetService<ShopPackageService>()->GetShopPackages();
    return static_cast<int>(std::ranges::count_if(packages, [](const SharedPackage& package) {
        return package->identity.type == player::EShopPackageType::AdOffer &&
               package->state.GetState() == EPackageState::Purchaseable;
    }));
}

// The pack must be unlocked and off cooldown, and the player needs room for the keys.
bool ShopContentService::CanCollectKeys() const {
    const player::User& user = player::LocalUser();
    if (!IsUnlocked(app::EFeatures::SHOP_KEY_PACK) || user.heroKeyPackageCooldown.HasCooldown()) return false;
    return RewardHelper::HasSpaceForFreeKeys();
}

// The selector does the filtering and ranking. The first entry of its result is taken as the best.
SharedPackage ShopContentService::GetBestFittingPackage(const ShopPackageSelector& selector) const {
    const auto found = selector.Select(GetService<ShopPackageService>()->GetShopPackages());
    return found.empty() ? nullptr : found.front();
}

// Spell points and unlock tokens share a category. A reward type without a case of its own leads
// to the specials, so the result is always a usable category.
player::EShopPackageCategory ShopContentService::GetShopCategoryByRewardType(player::ERewardType type) {
    switch (type) {
        case player::ERewardType::SOFT_CURRENCY:
            return player::EShopPackageCategory::SoftCurrency;
        case player::ERewardType::HARD_CURRENCY:
            return player::EShopPackageCategory::HardCurrency;
        case player::ERewardType::SPELL_POINTS:
        case player::ERewardType::UNLOCK_TOKENS:
            return player::EShopPackageCategory::Spellbooks;
        case player::ERewardType::HERO_KEYS:
            return player::EShopPackageCategory::Free;
        case player::ERewardType::CREDITS:
            return player::EShopPackageCategory::Runes;
        default:
            return player::EShopPackageCategory::Specials;
    }
}

}
