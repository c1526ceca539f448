#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::tutorial {

// Teaches the player to put a new spell into his deck.
struct MainMenuTutorialDeckbuild : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialDeckbuild>& d);
    // Whether the active hero has unlocked a spell beyond his first deck. With `isActivated`, the spell must be in the
    // current deck.
    static bool HasHeroUnlockedSpells(bool isActivated);

    bool IsReadyToStart() const override { return HasHeroUnlockedSpells(false); }
    bool CanBeSkipped() const override;  // the player has a second hero, or has changed a deck
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* openingDialogue = nullptr;
    const TutorialDialogue* closingDialogue = nullptr;
};

}
