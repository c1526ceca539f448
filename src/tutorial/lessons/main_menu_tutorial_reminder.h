#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::player {
struct User;
}

namespace quintara::tutorial {

// Reminds the player of what he has forgotten: finished quests, quests without a hero, or spells to upgrade. It starts
// at most once in each visit of the menu, until a hero has reached level 2 or the player has a new spell for his deck.
struct MainMenuTutorialReminder : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialReminder>& d);
    // Only if there are more than at the last reminder.
    static bool CanPlayerPickupQuestRewards(const player::User& user);
    static bool HasPlayerForgottenQuests(const player::User& user);
    static bool HasPlayerForgottenUpgrades(const player::User& user);

    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;
    bool CanBeStartetAgain() const override { return false; }
    bool IsPriority() const override { return false; }
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* pickupQuestRewardReminder = nullptr;
    const TutorialDialogue* questReminderDialog = nullptr;
    const TutorialDialogue* upgradeReminderDialog = nullptr;
};

}
