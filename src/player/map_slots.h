#pragma once

#include <memory>
#include <string>
#include <vector>

namespace quintara::match {
class ManaDefinition;
}

namespace quintara::player {

class AreaDefinition;
class Hero;
struct MapSlot;
struct MapSlotDefinition;
class RewardDefinition;

// A reward on the map: a quest for heroes, or a chest. Each update from the backend replaces it; in between, the game
// counts down its time.
struct MapReward {
    enum class ERewardStates { NotStarted, Running, Finished };

    ERewardStates State() const;

    MapSlot* owner;
    const RewardDefinition* rewardDefinition = nullptr;
    const AreaDefinition* areaDefinition = nullptr;
    bool isLocked = false;  // visible, but not available yet
    bool receivedFromServer = false;
    std::vector<const match::ManaDefinition*> heroSlots;
    std::vector<Hero*> assignedHeroes;  // indexed by slot
    std::string seasonId;               // for the chest of that season
    int timeLeft = 0;                   // in seconds; negative before it is started
    int bonusCounter = 0;               // above 0 if the quest has received its bonus
};

struct MapSlot {
    bool HasActiveMapReward() const { return activeMapReward != nullptr; }

    std::string id;
    const MapSlotDefinition* mapSlotDefinition = nullptr;
    int areaId = 0;
    std::shared_ptr<MapReward> activeMapReward;
};

}
