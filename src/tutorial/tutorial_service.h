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

// Tells the other features what a tutorial is doing. It is bound as ui::IGuidedTutorial, too, which is what the back
// key asks.
class TutorialService : public ui::IGuidedTutorial {
public:
    bool IsMenuTutorialActive() const;  // any tutorial, that of a match too, but none that waits for the player
    bool IsGuidedTutorialActive() const override;
    bool IsDialogueTutorialActive() const;
    bool IsTutorialFinished() const;  // nothing here runs tutorials
    bool HasCompletedAsyncTutorial(const ATutorialSequenceDefinition& definition) const;
};

// The dialog if it has been made, whether it is open or not.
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

// Waits for the main dialog on one of the tabs, then blocks it until the map stands still, or for longer.
TutorialSteps WaitForMainDialogTransition();
TutorialSteps WaitForMainDialogTransition(bool reEnableInteraction, std::vector<meta::EMainDialogTabs> tabs = {});

std::vector<TutorialComponent*> FindComponents(const std::string& identifier);  // those active in all scenes

}
