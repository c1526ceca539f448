#pragma once

#include <vector>

#include "engine/component.h"
#include "player/map_slots.h"

namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::cheats {

// For developers: opens the dialog with an authored quest.
class QuestDetailsDialogDebugger : public engine::Component {
public:
    static void Describe(engine::Description<QuestDetailsDialogDebugger>& d);
    void ShowDialog();

private:
    const player::RewardDefinition* questReward = nullptr;
    player::MapReward::ERewardStates questState = player::MapReward::ERewardStates::NotStarted;
    const player::AreaDefinition* area = nullptr;
    std::vector<const match::ManaDefinition*> manaSlots;
    std::vector<const player::CharacterDefinition*> assignedHeroes;  // not used for a new quest

    player::MapSlot slot;
};

}
