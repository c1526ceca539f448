#pragma once

#include "app/services/timer_service.h"
#include "meta/menu/menu_states.h"
#include "tutorial/tutorial_controller.h"

namespace quintara::tutorial {

struct AMainMenuTutorialSequenceDefinition;

// Starts the lessons of the menu when their time has come. Those of the list come in its order, the asynchronous ones
// in any. While one runs it has the menu to itself.
class MenuTutorialController : public TutorialController {
public:
    static void Describe(engine::Description<MenuTutorialController>& d);

    // The menu calls it once its dialogs are open. The controller destroys itself when there is nothing left to teach.
    bool Initialize();

    bool CheckTutorialStart();  // whether a tutorial was started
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

    std::vector<const Definition*> tutorials;              // one after another
    std::vector<const Definition*> asynchronousTutorials;  // in the order in which they are considered

    app::TimerHandle timer;
    int tutorialProgress = 0;  // the highest that was seen
    int runningTutorialId = -1;
    std::vector<int> closedTutorialIds;  // have failed or may not start again in this visit
    meta::TutorialState tutorialState;
};

}
