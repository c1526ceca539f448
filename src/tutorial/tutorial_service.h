#pragma once

#include <string>
#include <vector>

#include "core/messaging/global_context.h"
#include "tutorial/tutorial_component.h"
#include "tutorial/tutorial_step.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/keystroke_listener.h"

namespace quintara::meta {
class MainDialog;
enum class EMainDialogTabs;
}

namespace quintara::tutorial {

struct ATutorialSequenceDefinition;

// Answers other features' questions about the running tutorial. The back key asks it as ui::IGuidedTutorial.
class TutorialService : public ui::IGuidedTutorial {
public:
    // Also for a match's tutorial, but false while a lesson waits for the player to come back.
    bool IsMenuTutorialActive() const;
    bool IsGuidedTutorialActive() const override;
    bool IsDialogueTutorialActive() const override;
    bool IsTutorialFinished() const;  // true if no controller exists
    bool HasCompletedAsyncTutorial(const ATutorialSequenceDefinition& definition) const;
};

// Null if the dialog has not been created. It may be closed.
template<class Dialog> Dialog* FindDialog() {
    auto* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    return dialogs ? dialogs->GetDialog<Dialog>(false) : nullptr;
}
template<class Dialog> Dialog* FindForegroundDialog() {
    auto* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    return dialogs ? dynamic_cast<Dialog*>(dialogs->GetForegroundDialog()) : nullptr;
}

meta::MainDialog* FindMainDialog();  // null outside of the menu
bool IsHeroSelectionOpened();

// Waits until the main dialog shows one of the tabs, then locks it until the map has stopped moving. With
// `reEnableInteraction` false it stays locked.
TutorialSteps WaitForMainDialogTransition();
TutorialSteps WaitForMainDialogTransition(bool reEnableInteraction, std::vector<meta::EMainDialogTabs> tabs = {});

std::vector<TutorialComponent*> FindComponents(const std::string& identifier);  // the active ones in all scenes

}
