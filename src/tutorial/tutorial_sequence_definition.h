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

// The base of steps that are written as data. None exists yet.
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

// A lesson of the menu. Its id must be above 0. The player's progress is stored by these ids.
struct AMainMenuTutorialSequenceDefinition : ATutorialSequenceDefinition {
    static void Describe(engine::Description<AMainMenuTutorialSequenceDefinition>& d);

    virtual bool IsReadyToStart() const = 0;
    virtual bool CanBeSkipped() const { return false; }      // true: marked as finished without running
    virtual bool CanBeStartetAgain() const { return true; }  // during the same visit of the menu
    virtual bool IsPriority() const { return true; }         // may start before lessons without priority
};

// A lesson without a place in the ordered list: it starts as soon as it is ready. It shows a dialogue, and locks the
// main dialog while it runs.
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
