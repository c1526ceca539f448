#pragma once

#include <cmath>

#include "player/game_state.h"
#include "player/reward_definitions.h"

namespace quintara::meta::RewardHelper {

// How much of something a reward is expected to give: the middle of its range, a half to the even number.
inline int GetRewardAmount(player::ERewardType type, const player::RewardDefinition& reward) {
    int amount = 0;
    for (const auto& pair : reward.rewardList) {
        if (pair.rewardType != type) continue;
        amount += static_cast<int>(std::nearbyint(pair.minValue + (pair.maxValue - pair.minValue) * 0.5f));
    }
    return amount;
}

inline bool HasSpaceForFreeKeys() {
    const auto hasSpace = [](const auto& hero) {
        return !hero->IsLocked() && hero->keys < backend::rules::maxHeroKeys;
    };
    return std::ranges::any_of(player::LocalUser().heroStorage.GetHeroes(), hasSpace);
}

}
