#pragma once

#include "tutorial/lessons/main_menu_async_tutorial_stages.h"

namespace quintara::tutorial {

// The first quest on which several heroes can go.
struct MainMenuTutorialSupportSlots1 : MainMenuAsyncTutorialStageRangeDialog {
    static void Describe(engine::Description<MainMenuTutorialSupportSlots1>& d);
    bool IsReadyToStart() const override;

    const TutorialDialogue* onlyOneHeroClosingDialog = nullptr;  // for a player who cannot send several yet

protected:
    TutorialSteps GetpreDialogTutorialSteps() const override;
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

// Tells a player without keys of the area's pack in the shop.
struct MainMenuTutorialAreaPack : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuTutorialAreaPack>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;

    const AMainMenuTutorialSequenceDefinition* noKeysTutorial = nullptr;  // comes first
};

}
