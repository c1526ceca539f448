#pragma once

#include "tutorial/tutorial_sequence_definition.h"

// The lessons about upgrading spells, which raises the hero's level.
namespace quintara::tutorial {

// Points at the next upgrade that the player can afford.
struct MainMenuTutorialUpgradeSpell2 : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialUpgradeSpell2>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;  // the hero has a new spell to learn about first
    TutorialSteps GetTutorialSteps() const override;
};

// Shows a dialogue when an upgrade has raised the hero to level 2.
struct MainMenuTutorialHeroLevelUp : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialHeroLevelUp>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* openingDialogue = nullptr;
};

}
