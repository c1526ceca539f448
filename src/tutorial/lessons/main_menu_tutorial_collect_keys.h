#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::tutorial {

// Leads the player to the free keys of the shop.
struct MainMenuTutorialCollectKeys : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialCollectKeys>& d);

    bool IsReadyToStart() const override;
    TutorialSteps GetTutorialSteps() const override;

    const ATutorialSequenceDefinition* noKeysTutorialDefinition = nullptr;  // if set, must be finished first
    const TutorialDialogue* openingDialog = nullptr;
    const TutorialDialogue* closingDialog = nullptr;
};

}
