#pragma once

#include "tutorial/lessons/main_menu_async_tutorial_stages.h"

namespace quintara::tutorial {

// Explains the first quest to which several heroes can be sent.
struct MainMenuTutorialSupportSlots1 : MainMenuAsyncTutorialStageRangeDialog {
    static void Describe(engine::Description<MainMenuTutorialSupportSlots1>& d);
    bool IsReadyToStart() const override;

    const TutorialDialogue* onlyOneHeroClosingDialog = nullptr;  // shown if the player has only one hero to send

protected:
    TutorialSteps GetpreDialogTutorialSteps() const override;
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

// Shows the area's pack in the shop to a player without keys.
struct MainMenuTutorialAreaPack : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuTutorialAreaPack>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;

    const AMainMenuTutorialSequenceDefinition* noKeysTutorial = nullptr;  // must be finished first
};

}
