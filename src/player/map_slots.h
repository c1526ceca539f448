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

// A reward on the map: a quest on which heroes are sent, a chest. Each record of the backend replaces it; between
// them the game counts its time down.
struct MapReward {
    enum class ERewardStates { NotStarted, Running, Finished };

    ERewardStates State() const;

    MapSlot* owner;
    const RewardDefinition* rewardDefinition = nullptr;
    const AreaDefinition* areaDefinition = nullptr;
    bool isLocked = false;  // shown, but not to be had yet
    bool receivedFromServer = false;
    std::vector<const match::ManaDefinition*> heroSlots;
    std::vector<Hero*> assignedHeroes;  // by slot
    std::string seasonId;               // whose end it rewards
    int timeLeft = 0;                   // in seconds; below 0 before it is started
    int bonusCounter = 0;               // above 0 for a quest that has got its bonus
};

struct MapSlot {
    bool HasActiveMapReward() const { return activeMapReward != nullptr; }

    std::string id;
    const MapSlotDefinition* mapSlotDefinition = nullptr;
    int areaId = 0;
    std::shared_ptr<MapReward> activeMapReward;
};

}
