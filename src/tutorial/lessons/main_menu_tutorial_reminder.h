#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::player {
struct User;
}

namespace quintara::tutorial {

// Reminds the player of what he has forgotten: finished quests, quests that nobody is on, or spells to upgrade. It
// comes once in each visit of the menu at most, until a hero has reached the second level or the player has a new spell
// to put into his deck.
struct MainMenuTutorialReminder : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialReminder>& d);
    static bool CanPlayerPickupQuestRewards(const player::User& user);  // more than when he was last reminded of them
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
