#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::tutorial {

// The player puts a new spell into his deck.
struct MainMenuTutorialDeckbuild : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialDeckbuild>& d);
    // Whether the active hero has a spell that was not in his first deck, or even plays with one.
    static bool HasHeroUnlockedSpells(bool isActivated);

    bool IsReadyToStart() const override { return HasHeroUnlockedSpells(false); }
    bool CanBeSkipped() const override;  // the player has a second hero, or has changed a deck
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* openingDialogue = nullptr;
    const TutorialDialogue* closingDialogue = nullptr;
};

}
