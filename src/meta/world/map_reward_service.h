#pragma once

#include <memory>

#include "core/messaging/binding.h"
#include "engine/promise.h"
#include "meta/rewards/reward.h"

namespace quintara::meta {

// Collects what lies on the map's slots. The slot is emptied before the backend answers. If the request fails, the
// player is told, and gets back what was taken.
class MapRewardService : public core::IService {
public:
    using RewardPromise = engine::Promise<std::shared_ptr<Reward>>;

    RewardPromise CollectMapReward(std::shared_ptr<player::MapReward> reward, bool showIndicator);
    RewardPromise SpeedUpQuest(std::shared_ptr<player::MapReward> quest, int hardCurrencyCost);

    static float GetQuestSupportBonus(const player::MapReward& quest);  // of the heroes after the first, and of an ad
};

}
