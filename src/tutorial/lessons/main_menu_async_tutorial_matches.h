#pragma once

#include "tutorial/tutorial_sequence_definition.h"

// The lessons that come with the player's matches.
namespace quintara::tutorial {

// Encourages the player after his first defeat, and sends him into the next match.
struct MainMenuAsyncTutorialFirstDefeat : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialFirstDefeat>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;

protected:
    bool DoLockScrolling() const override { return true; }
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

// Tells that hardly anything multiplies the victory points any more.
struct MainMenuAsyncTutorialNoVPMultiplier : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialNoVPMultiplier>& d);
    bool IsReadyToStart() const override;

    int blockStageDefinition = 0;  // the id of the stage before which a player without any multiplier hears nothing
};

// The active hero has no keys for chests left.
struct MainMenuTutorialNoKeys : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialNoKeys>& d);
    bool IsReadyToStart() const override;
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* openingDialogue = nullptr;
};

}
