/*
 * Builds a quest from the authored fields and opens the details dialog on it. The quest belongs to
 * the component's own `slot` and not to the player's data; a further call replaces it with a new
 * one.
 */
#include "cheats/debug/quest_details_dialog_debugger.h"

#include "match/players/mana_definition.h"
#include "meta/progression/details_dialogs.h"
#include "player/area_definitions.h"
#include "player/character_definition.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"

namespace quintara::cheats {

void QuestDetailsDialogDebugger::Describe(engine::Description<QuestDetailsDialogDebugger>& d) {
    using D = QuestDetailsDialogDebugger;
    d.Base<Component>()
        .Fields<&D::questReward, &D::questState, &D::area, &D::manaSlots, &D::assignedHeroes>()
        .Call<&D::ShowDialog>("ShowDialog");
}

void QuestDetailsDialogDebugger::ShowDialog() {
    using enum player::MapReward::ERewardStates;
    slot.id = "dummy";
    slot.areaId = engine::Ref(area)->Id();
    slot.activeMapReward = std::make_shared<player::MapReward>();
    player::MapReward& quest = *slot.activeMapReward;
    // The quest points back to the slot, which is why the slot is a member and not a local
    // variable.
    quest.owner = &slot;
    quest.rewardDefinition = &*engine::Ref(questReward);
    quest.areaDefinition = area;
    quest.heroSlots = manaSlots;
    // The chosen state is expressed through the time left: -1 for a quest that hasn't started,
    // 10000 for a running one and 0 for any other state.
    quest.timeLeft = questState == NotStarted ? -1 : questState == Running ? 10000 : 0;
    if (questState != NotStarted) {
        for (const player::CharacterDefinition* character : assignedHeroes)
            quest.assignedHeroes.push_back(player::LocalUser().heroStorage.GetHero(character->Id()));
    }
    ui::OpenDialog(std::make_shared<meta::QuestDetailsDialogContext>(slot.activeMapReward));
}

}
