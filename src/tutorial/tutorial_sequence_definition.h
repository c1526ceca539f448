#pragma once

#include "app/context/definition.h"
#include "meta/menu/main_dialog_contexts.h"
#include "tutorial/tutorial_step.h"

namespace quintara::tutorial {

struct TutorialDialogue;

// An authored tutorial, whose steps are written in code.
struct ATutorialSequenceDefinition : app::ADefinition {
    static void Describe(engine::Description<ATutorialSequenceDefinition>& d) { d.Base<ADefinition>(); }
    virtual TutorialSteps GetTutorialSteps() const = 0;
};

// A step that is written in data. There is none yet.
struct ATutorialStepDefinition : engine::Asset {
    static void Describe(engine::Description<ATutorialStepDefinition>& d) { d.Base<Asset>(); }
    virtual SharedTutorialStep GetTutorialStep() const = 0;
};

// A tutorial that is made of such steps.
struct TutorialSequenceDefinition : engine::Asset {
    static void Describe(engine::Description<TutorialSequenceDefinition>& d) {
        d.Base<Asset>().Fields<&TutorialSequenceDefinition::steps>();
    }
    TutorialSteps GetTutorialSteps() const;

    std::vector<const ATutorialStepDefinition*> steps;
};

// A lesson of the menu. Its id, which must be above 0, stands for it in the player's progress.
struct AMainMenuTutorialSequenceDefinition : ATutorialSequenceDefinition {
    static void Describe(engine::Description<AMainMenuTutorialSequenceDefinition>& d);

    virtual bool IsReadyToStart() const = 0;
    virtual bool CanBeSkipped() const { return false; }      // it counts as done without having run
    virtual bool CanBeStartetAgain() const { return true; }  // in the same visit of the menu
    virtual bool IsPriority() const { return true; }         // may run before the others
};

// A lesson that comes when its time has come. It shows a dialogue, and blocks the main dialog for as long as it runs.
struct AMainMenuAsyncTutorial : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<AMainMenuAsyncTutorial>& d);
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* openingDialogue = nullptr;

protected:
    virtual bool DoWaitForMenu() const { return true; }
    virtual bool DoLockScrolling() const { return false; }
    virtual TutorialSteps GetpreDialogTutorialSteps() const { return {}; }
    virtual TutorialSteps GetAdditionalTutorialSteps() const { return {}; }
    virtual std::vector<meta::EMainDialogTabs> GetAllowedTabs() const { return {meta::EMainDialogTabs::Map}; }
};

}
