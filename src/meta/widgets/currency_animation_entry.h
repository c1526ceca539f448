#pragma once

#include "player/currency.h"

namespace quintara::meta {

// One change of a currency that is to be animated.
struct CurrencyAnimationEntry {
    player::ERewardType rewardType = player::ERewardType::SOFT_CURRENCY;
    int newAmount = 0;    // after the change
    int deltaAmount = 0;  // negative for spending
};

}
