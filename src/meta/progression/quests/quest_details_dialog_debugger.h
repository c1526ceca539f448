#pragma once

#include <memory>
#include <vector>

#include "engine/component.h"
#include "player/map_slots.h"

namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::meta {

// For developers: shows a quest that the player has not got.
class QuestDetailsDialogDebugger : public engine::Component {
public:
    static void Describe(engine::Description<QuestDetailsDialogDebugger>& d);
    void ShowDialog();

private:
    const player::RewardDefinition* questReward = nullptr;
    player::MapReward::ERewardStates questState = player::MapReward::ERewardStates::NotStarted;
    const player::AreaDefinition* area = nullptr;
    std::vector<const match::ManaDefinition*> manaSlots;
    std::vector<const player::CharacterDefinition*> assignedHeroes;  // unless the quest is new

    player::MapSlot slot;
};

}
