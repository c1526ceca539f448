#pragma once

#include "tutorial/tutorial_sequence_definition.h"

// The lessons that come at a place of the player's way over the map.
namespace quintara::tutorial {

// Speaks while the player stands on a stage.
struct MainMenuAsyncTutorialStageDialog : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialStageDialog>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;  // the player has gone on

    int stage = 0;                   // its id
    bool hasStageCompleted = false;  // waits for all points of the stage
};

// Then shows the tab with the events of the world.
struct MainMenuAsyncTutorialWorldMap : MainMenuAsyncTutorialStageDialog {
    static void Describe(engine::Description<MainMenuAsyncTutorialWorldMap>& d);

protected:
    bool DoLockScrolling() const override { return true; }
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

// Speaks from the begin of a stage to the last point of another.
struct MainMenuAsyncTutorialStageRangeDialog : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialStageRangeDialog>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;

    int startStage = 0, endStage = 0;  // ids; without an end it is never too late
};

// Then shows the clans to a player who has none.
struct MainMenuAsyncTutorialClanHint : MainMenuAsyncTutorialStageRangeDialog {
    static void Describe(engine::Description<MainMenuAsyncTutorialClanHint>& d);
    bool CanBeSkipped() const override;

protected:
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

// Then shows where the player can choose a name, if he has not done so.
struct MainMenuAsyncTutorialRename : MainMenuAsyncTutorialStageRangeDialog {
    static void Describe(engine::Description<MainMenuAsyncTutorialRename>& d);
    bool CanBeSkipped() const override;

protected:
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

}
