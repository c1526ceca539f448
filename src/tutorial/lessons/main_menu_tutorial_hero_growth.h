#pragma once

#include "tutorial/tutorial_sequence_definition.h"

// The player's hero grows with the upgrades of his spells.
namespace quintara::tutorial {

// Points at the next upgrade that the player can afford.
struct MainMenuTutorialUpgradeSpell2 : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialUpgradeSpell2>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;  // the hero has a new spell to learn about first
    TutorialSteps GetTutorialSteps() const override;
};

// Speaks when an upgrade has brought the hero to his second level.
struct MainMenuTutorialHeroLevelUp : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialHeroLevelUp>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* openingDialogue = nullptr;
};

}
