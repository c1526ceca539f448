#pragma once

#include <memory>

#include "core/messaging/binding.h"
#include "engine/promise.h"
#include "player/shared/reward.h"

namespace quintara::meta {

// Collects the rewards in the map's slots. A slot is emptied before the backend answers. If the request fails, the
// player sees an error, and the reward and its price are restored.
class MapRewardService : public core::IService {
public:
    using RewardPromise = engine::Promise<std::shared_ptr<player::Reward>>;

    RewardPromise CollectMapReward(std::shared_ptr<player::MapReward> reward, bool showIndicator);
    RewardPromise SpeedUpQuest(std::shared_ptr<player::MapReward> quest, int hardCurrencyCost);

    static float GetQuestSupportBonus(const player::MapReward& quest);  // from the supporting heroes and a watched ad
};

}
