/*
 * Answers questions about the running tutorial by looking at the current controller, the active
 * panels and the player's stored progress, without keeping any state of its own. It also holds
 * helpers for lessons: they look up the main dialog or tutorial components by what is active now,
 * and build the steps that wait for the main dialog to settle.
 */
#include "tutorial/tutorial_service.h"

#include <algorithm>

#include "engine/scenes.h"
#include "meta/menu/main_dialog.h"
#include "player/game_state.h"
#include "tutorial/dialogue_tutorial_panel.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/guided_ui_tutorial_step.h"
#include "tutorial/menu_locks.h"
#include "tutorial/tutorial_controller.h"
#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::tutorial {

bool TutorialService::IsMenuTutorialActive() const {
    const TutorialController* const controller = TutorialController::Instance();
    return controller && controller->IsRunning() && controller->HasMenu();
}

bool TutorialService::IsGuidedTutorialActive() const {
    const TutorialController* const controller = TutorialController::Instance();
    // The kind of the current step decides, so the answer can change from step to step within one
    // tutorial. The null check must come first, because there may be no controller.
    return controller && controller->IsRunning() &&
           dynamic_cast<const GuidedUiTutorialStep*>(controller->CurrentTutorialStep());
}

bool TutorialService::IsDialogueTutorialActive() const {
    return !engine::The<engine::SceneSystem>().FindAllActive<DialogueTutorialPanelScript>().empty();
}
bool TutorialService::IsTutorialFinished() const { return !TutorialController::Instance(); }

bool TutorialService::HasCompletedAsyncTutorial(const ATutorialSequenceDefinition& definition) const {
    return std::ranges::count(player::LocalUser().asynchronousTutorialProgress, definition.Id()) > 0;
}

meta::MainDialog* FindMainDialog() { return FindDialog<meta::MainDialog>(); }

bool IsHeroSelectionOpened() {
    const meta::MainDialog* const dialog = FindMainDialog();
    // A main dialog that does not exist counts as a closed hero selection.
    return dialog && dialog->IsTabOpened(meta::EMainDialogTabs::HeroSelection);
}

TutorialSteps WaitForMainDialogTransition() { return WaitForMainDialogTransition(true); }

TutorialSteps WaitForMainDialogTransition(bool reEnableInteraction, std::vector<meta::EMainDialogTabs> tabs) {
    // An empty list means the map tab, which makes the overload without arguments wait for the
    // map.
    if (tabs.empty()) tabs = {meta::EMainDialogTabs::Map};
    TutorialSteps steps;
    steps.Add<WaitForMainDialogTabTutorialStep>(std::move(tabs));
    // Locked only once the tab is shown, so that the player can still navigate there, but before
    // the wait for the transition, so that no input disturbs it.
    steps.Lock(MainDialogInteraction);
    steps.Add<WaitForMainDialogTransitionTutorialStep>();
    if (reEnableInteraction) steps.Unlock(MainDialogInteraction);
    return steps;
}

std::vector<TutorialComponent*> FindComponents(const std::string& identifier) {
    auto found = engine::The<engine::SceneSystem>().FindAllActive<TutorialComponent>();
    // Several components may share an identifier, so the result can hold more than one, or be
    // empty.
    std::erase_if(found, [&](const TutorialComponent* part) { return part->Identifier() != identifier; });
    return found;
}

}
