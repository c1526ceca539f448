#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::tutorial {

// Welcomes the player to the menu, and sends him into his first match.
struct MainMenuTutorialFirstFight : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialFirstFight>& d);
    static bool IsMatchmakingOpened();
    static SharedTutorialStep ShowFightButton(float inputDelay);  // ends when the player has pressed it

    bool IsReadyToStart() const override { return true; }
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* welcomeDialogue = nullptr;
};

}
