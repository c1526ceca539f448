#pragma once

#include "app/services/timer_service.h"
#include "meta/menu/menu_states.h"
#include "tutorial/tutorial_controller.h"

namespace quintara::tutorial {

struct AMainMenuTutorialSequenceDefinition;

// Starts the lessons of the menu. Those of `tutorials` come in order, the asynchronous ones whenever they are ready.
// While a lesson runs, it controls the menu.
class MenuTutorialController : public TutorialController {
public:
    static void Describe(engine::Description<MenuTutorialController>& d);

    // The menu calls this once its dialogs are open. The controller destroys itself when no lesson is left.
    bool Initialize();

    bool CheckTutorialStart();  // returns whether a tutorial was started
    bool IsTutorialCompleted() const;
    bool CanStartNewTutorial() const { return !IsRunning(); }

    std::vector<const AMainMenuTutorialSequenceDefinition*> Lessons() const;  // of both lists
    bool CanBeAbandoned() const override { return true; }
    void LeaveMenu() override;
    bool TakeMenu() override;
    bool HasMenu() const override;

protected:
    void OnDestroyed() override;
    void FinishTutorial() override;
    void OnStepFailed() override { closedTutorialIds.push_back(runningTutorialId); }

private:
    using Definition = AMainMenuTutorialSequenceDefinition;

    const Definition* GetNextTutorial();
    const Definition* GetNextLinearTutorial();
    bool IsClosed(const Definition& lesson) const;
    void OnIncrementTutorialProgress();

    std::vector<const Definition*> tutorials;              // in the order in which they must be finished
    std::vector<const Definition*> asynchronousTutorials;  // the first ready one starts

    app::TimerHandle timer;
    int tutorialProgress = 0;  // the highest that was seen
    int runningTutorialId = -1;
    // Tutorials that have failed or can't start again during this visit of the menu.
    std::vector<int> closedTutorialIds;
    meta::TutorialState tutorialState;
};

}
