#pragma once

#include "engine/signal.h"
#include "player/map_slots.h"

namespace quintara::player {
struct Reward;
}

namespace quintara::meta {

// A reward was added to the slot or removed from it, or its quest has started or finished.
class MapSlotUpdatedSignal : public engine::Signal<const player::MapSlot&> {};

struct MapSlotCollectionResult {
    std::shared_ptr<player::MapReward> mapReward;
    std::shared_ptr<player::Reward> receivedReward;
    int hardCurrencySpent = 0;
    bool premiumCollect = false;  // the quest was finished early for hard currency
};

class StartQuestSignal : public engine::Signal<std::shared_ptr<player::MapReward>, std::vector<player::Hero*>> {
};                                                                                    // requests the start of a quest
class QuestStartedSignal : public engine::Signal<const player::MapReward&, bool> {};  // bool: another quest is running
class MapRewardRequestedSignal : public engine::Signal<const player::MapReward&> {};
class MapSlotRewardCollectedSignal : public engine::Signal<MapSlotCollectionResult> {};
// The ints are the price, and the seconds that the quest had left.
class QuestSpeededUpSignal : public engine::Signal<const player::MapReward&, int, int> {};

}
