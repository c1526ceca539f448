/*
 * Answers small questions about rewards and keeps no state of its own. Currencies are told apart
 * from other item types, because currencies are animated towards their new totals while the rest
 * need the rewards dialog. The dialog checks for definitions and for granted rewards both rest on
 * the same type test, so a preview and the actual reward are judged alike. Other helpers estimate
 * amounts, look up the extra reward for an opponent in the area's rules, and find out whether a
 * hero can still take keys.
 */
#include "meta/rewards/reward_helper.h"

#include <algorithm>
#include <cmath>

#include "backend/shared/rules.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "meta/shop/packages/shop_packages.h"
#include "player/area_definitions.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"
#include "player/shared/reward.h"

namespace quintara::meta::RewardHelper {

using enum player::ERewardType;

namespace {

// A null reward counts as one without items, so callers can pass it on unchecked.
bool HasItem(const player::Reward* reward, player::ERewardType type) {
    return reward && std::ranges::any_of(reward->rewards, [=](const auto& item) { return item->RewardType() == type; });
}

}

// The currencies are listed rather than the dialog types, so a type that is added to the enum goes
// to the dialog until it is listed here.
bool DoesTypeRequireRewardDialog(player::ERewardType type) {
    constexpr player::ERewardType currencies[] = {SOFT_CURRENCY, HARD_CURRENCY, CREDITS, PREMIUM_SCORE, UNLOCK_TOKENS};
    return !std::ranges::count(currencies, type);
}

// One entry that is not a currency is enough, and an empty list gives false.
bool ShouldShowRewardDialog(const player::RewardDefinition* definition) {
    return definition &&
           std::ranges::any_of(definition->rewardList, DoesTypeRequireRewardDialog, &player::RewardPair::rewardType);
}

bool ShouldShowRewardDialog(const player::Reward& reward) {
    return std::ranges::any_of(reward.rewards,
                               [](const auto& item) { return DoesTypeRequireRewardDialog(item->RewardType()); });
}

// Decided by the package's context alone, without looking at its contents.
bool RequiresRewardDialog(const ShopPackage& package) { return !package.HasContext<CurrencyShopPackageContext>(); }

// Each currency gets the total after the reward together with the gain. With a new total of 150
// and a gain of 50, the animation can count up from 100.
CurrencyAnimationData CreateRewardFlowAnimation(const player::Reward& reward, engine::Vector2 position) {
    CurrencyAnimationData data = CurrencyAnimationData::CreateFlow(position);
    for (const auto type : player::PlayerProfileSnapshot::currencyTypes) {
        const int amount = reward.GetRewardAmount(type);
        if (amount > 0) data.Add(type, reward.newProfileState.GetCurrencyAmount(type), amount);
    }
    return data;
}

int GetRewardAmount(player::ERewardType type, const player::RewardDefinition& reward) {
    int amount = 0;
    for (const auto& pair : reward.rewardList) {
        if (pair.rewardType != type) continue;
        // Each entry is rounded before it is added. A range of 1 to 4 has its middle at 2.5 and
        // gives 2, so two such entries give 4 and not 5.
        amount += static_cast<int>(std::nearbyint(pair.minValue + (pair.maxValue - pair.minValue) * 0.5f));
    }
    return amount;
}

const player::OpponentRewardDetailsDefinition* GetOpponentReward(const player::IPlayerProfile& player,
                                                                 const player::IPlayerProfile& opponent) {
    // The area is the player's own, whatever area the opponent is in. The opponent contributes
    // just the character level.
    const auto* const area = player::Database().GetAreaDefinition(player.AreaId());
    if (!area) return nullptr;
    const auto* const reward =
        backend::rules::OpponentReward(*area, player.CharacterLevel(), opponent.CharacterLevel());
    return reward ? reward->opponentRewardDetails : nullptr;
}

// A locked hero doesn't count, even with few keys. Without any unlocked hero the result is false.
bool HasSpaceForFreeKeys() {
    return std::ranges::any_of(player::LocalUser().heroStorage.GetHeroes(), [](const auto& hero) {
        return !hero->IsLocked() && hero->keys < backend::rules::maxHeroKeys;
    });
}

bool HasSpellPoints(const player::Reward* reward) { return HasItem(reward, SPELL_POINTS); }
bool HasSoftCurrency(const player::Reward* reward) { return HasItem(reward, SOFT_CURRENCY); }
bool HasHardCurrency(const player::Reward* reward) { return HasItem(reward, HARD_CURRENCY); }
bool HasRunes(const player::Reward* reward) { return HasItem(reward, CREDITS); }

}
