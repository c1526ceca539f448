#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::player {
struct MapSlot;
}

namespace quintara::tutorial {

// Leads the player through a whole quest, from opening it on the map to its reward.
struct MainMenuTutorialStartQuest : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialStartQuest>& d);
    static const player::MapSlot* GetOpenQuestMapSlot();  // the last one with a quest, or null
    static bool IsQuestWaiting();                         // there is a quest that was not started

    bool IsReadyToStart() const override { return IsQuestWaiting(); }
    bool CanBeSkipped() const override;  // the player has finished a quest before, or has an upgrade to learn first
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* openingDialogue = nullptr;
};

// Points at the second quest, for a player who has still nothing else to do with his rewards.
struct MainMenuTutorialStartQuest2 : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialStartQuest2>& d);

    bool IsReadyToStart() const override { return MainMenuTutorialStartQuest::IsQuestWaiting(); }
    bool CanBeSkipped() const override;
    TutorialSteps GetTutorialSteps() const override;

    int mapSlotDefinition = 0;  // the id of the slot on which the quest is expected
};

}
