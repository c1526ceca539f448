#pragma once

#include "app/features/feature_service.h"
#include "tutorial/tutorial_sequence_definition.h"

// The lessons that start when the player reaches a certain stage. If a lesson's `feature` unlocks in a later area, the
// first stage of that area takes the place of the earlier ones.
namespace quintara::tutorial {

// Shows a dialogue while the player is on a stage.
struct MainMenuAsyncTutorialStageDialog : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialStageDialog>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;  // true if the player has passed the stage

    int stage = 0;                   // its id
    bool hasStageCompleted = false;  // true: starts only when all points of the stage are earned
    app::EFeatures feature = app::EFeatures::DEFAULT;
};

// Shows the dialogue of a stage, and then the tab with the events of the world.
struct MainMenuAsyncTutorialWorldMap : MainMenuAsyncTutorialStageDialog {
    static void Describe(engine::Description<MainMenuAsyncTutorialWorldMap>& d);

protected:
    bool DoLockScrolling() const override { return true; }
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

// Shows a dialogue between the beginning of one stage and the last point of another.
struct MainMenuAsyncTutorialStageRangeDialog : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialStageRangeDialog>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;

    int startStage = 0, endStage = 0;  // ids; without `endStage` there is no end
    app::EFeatures feature = app::EFeatures::DEFAULT;
};

// After the dialogue, shows the clans to a player who has none.
struct MainMenuAsyncTutorialClanHint : MainMenuAsyncTutorialStageRangeDialog {
    static void Describe(engine::Description<MainMenuAsyncTutorialClanHint>& d);
    bool CanBeSkipped() const override;

protected:
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

// After the dialogue, shows a player without a name where to choose one.
struct MainMenuAsyncTutorialRename : MainMenuAsyncTutorialStageRangeDialog {
    static void Describe(engine::Description<MainMenuAsyncTutorialRename>& d);
    bool CanBeSkipped() const override;

protected:
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

}
