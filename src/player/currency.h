#pragma once

#include <utility>

#include "engine/callback_list.h"

namespace quintara::player {

// The kinds of things that a reward can contain.
enum class ERewardType {
    NONE = -1,
    SOFT_CURRENCY = 0,
    HARD_CURRENCY = 1,
    HERO_RUNES = 2,
    SPELL_POINTS = 3,
    STAGE_POINTS = 4,
    MAP_REWARD = 5,
    HERO_KEYS = 6,
    SKIN_FRAGMENT = 7,
    CREDITS = 8,
    PREMIUM_SCORE = 10,
    UNLOCK_TOKENS = 11,
    EMOTE = 12,
    EVENT_PASS = 13
};

// The reasons for which rewards are given.
enum class EConditionType {
    NONE,
    QUEST,
    MATCH_REWARD,
    WIN_COUNT_REWARD,
    IDLE_REWARD,
    MATCH_REWARD_FALLBACK,
    MATCH_REWARD_AREA_BOSS,
    FRIENDBONUS_REWARD,
    SHOP,
    ACHIEVEMENT,
    OPPONENT_REWARD,
    FALLBACK_SPELLBOOK,
    AD_REWARD_CHEST,
    AD_OFFER,
    SEASON_END_REWARD,
    SEASON_END,
    SPELL_SHARING,
    SPELL_POINT_CONVERSION,
    SPELL_UNLOCK,
    MESSAGE,
    GAME_EVENT
};

// The player's balance of a currency.
class Currency {
public:
    explicit Currency(ERewardType rewardType) : rewardType(rewardType) {}

    ERewardType RewardType() const { return rewardType; }
    int Amount() const { return amount; }
    void SetAmount(int newAmount) {
        const int oldAmount = std::exchange(amount, newAmount);
        OnAmountChanged(oldAmount, newAmount);
    }
    void Add(int added) { SetAmount(amount + added); }
    void Substract(int taken) { SetAmount(amount - taken); }  // the result may be negative
    bool ValidateSubstract(int taken) {  // does nothing and returns false if the balance is too low
        if (amount < taken) return false;
        Substract(taken);
        return true;
    }

    engine::CallbackList<int, int> OnAmountChanged;  // old and new amount, which may be equal

private:
    const ERewardType rewardType;
    int amount = 0;
};

}
