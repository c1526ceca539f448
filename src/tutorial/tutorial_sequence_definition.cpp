/*
 * Builds the ordered step lists of tutorials. A sequence made of data asks its listed step assets
 * for one step each, in their order. The asynchronous menu lesson puts a fixed frame around its
 * opening dialogue: waiting and locking before it, unlocking and the finish notice after it, with
 * subclass hooks supplying steps on both sides of the dialogue.
 */
#include "tutorial/tutorial_sequence_definition.h"

#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/menu_locks.h"
#include "tutorial/tutorial_service.h"

namespace quintara::tutorial {

TutorialSteps TutorialSequenceDefinition::GetTutorialSteps() const {
    TutorialSteps sequence;
    for (const ATutorialStepDefinition* step : steps) sequence.Add(step->GetTutorialStep());
    return sequence;
}

void AMainMenuTutorialSequenceDefinition::Describe(engine::Description<AMainMenuTutorialSequenceDefinition>& d) {
    d.Base<ATutorialSequenceDefinition>();
}

void AMainMenuAsyncTutorial::Describe(engine::Description<AMainMenuAsyncTutorial>& d) {
    d.Base<AMainMenuTutorialSequenceDefinition>().Fields<&AMainMenuAsyncTutorial::openingDialogue>();
}

TutorialSteps AMainMenuAsyncTutorial::GetTutorialSteps() const {
    TutorialSteps steps;
    if (DoWaitForMenu()) steps.Add(WaitForMainDialogTransition(false, GetAllowedTabs()));
    if (DoLockScrolling()) steps.Lock(MainDialogScrolling);
    steps.Add(GetpreDialogTutorialSteps());
    steps.Add(ShowDialogue(openingDialogue));
    steps.Add(GetAdditionalTutorialSteps());
    // The transition steps above were built with false, so they leave this lock on. It is released
    // only after the additional steps, which therefore still run with the main dialog locked.
    steps.Unlock(MainDialogInteraction);
    if (DoLockScrolling()) steps.Unlock(MainDialogScrolling);
    steps.Add<NotifyFinishedAsyncTutorialStep>(*this);
    return steps;
}

}
