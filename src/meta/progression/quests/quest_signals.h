#pragma once

#include "engine/signal.h"
#include "player/map_slots.h"

namespace quintara::meta {

// The reward in the slot has come, gone, started or finished.
class MapSlotUpdatedSignal : public engine::Signal<const player::MapSlot&> {};

struct Reward;

struct MapSlotCollectionResult {
    std::shared_ptr<player::MapReward> mapReward;
    std::shared_ptr<Reward> receivedReward;
    int hardCurrencySpent = 0;
    bool premiumCollect = false;  // the quest was finished early for hard currency
};

class StartQuestSignal : public engine::Signal<std::shared_ptr<player::MapReward>, std::vector<player::Hero*>> {
};                                                                                    // a request
class QuestStartedSignal : public engine::Signal<const player::MapReward&, bool> {};  // the flag: beside another one
class MapRewardRequestedSignal : public engine::Signal<const player::MapReward&> {};
class MapSlotRewardCollectedSignal : public engine::Signal<MapSlotCollectionResult> {};
// With the price, and the seconds that the quest had left.
class QuestSpeededUpSignal : public engine::Signal<const player::MapReward&, int, int> {};

}
