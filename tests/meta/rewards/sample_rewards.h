#pragma once

#include "meta/rewards/rewards_dialog.h"

namespace quintara::meta {

inline std::shared_ptr<Reward> SampleReward(std::initializer_list<std::pair<player::ERewardType, int>> amounts) {
    const auto reward = std::make_shared<Reward>();
    for (const auto& [type, amount] : amounts) {
        const auto item = std::make_shared<SimpleValueReward>();
        item->rewardType = type;
        item->value = amount;
        reward->rewards.push_back(item);
    }
    return reward;
}

inline std::shared_ptr<RewardsDialogContext> ContextWith(std::shared_ptr<Reward> reward) {  // null: still to come
    const auto context = std::make_shared<RewardsDialogContext>();
    if (reward) context->rewardPromise.Resolve(std::move(reward));
    return context;
}

}
