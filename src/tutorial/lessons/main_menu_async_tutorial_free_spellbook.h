#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::tutorial {

// Leads the player to the free spellbook of the shop.
struct MainMenuAsyncTutorialFreeSpellbook : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialFreeSpellbook>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;  // true if he has collected it or has too many victory points

    int minVP = 0, maxVP = 0;  // the player's victory points must lie in this range

protected:
    TutorialSteps GetAdditionalTutorialSteps() const override;
    std::vector<meta::EMainDialogTabs> GetAllowedTabs() const override;
};

}
