#pragma once

#include <deque>

#include "engine/component.h"
#include "engine/signal.h"
#include "tutorial/tutorial_step.h"

namespace quintara::engine {
class Canvas;
}

namespace quintara::tutorial {

// A step can throw this when the player does something else, if `CanBeAbandoned()` is true. The remaining steps are
// skipped.
struct TutorialAbandoned {};

// Runs the steps of a tutorial one after another, and blocks all input between them. Its canvas holds what the steps
// show.
class TutorialController : public engine::Component {
public:
    static void Describe(engine::Description<TutorialController>& d);
    static TutorialController* Instance();  // the newest controller; null if that was destroyed

    void RegisterSteps(const TutorialSteps& steps);  // replaces the steps that have not run yet
    void StartTutorial();                            // does nothing while one is running

    bool IsStarted() const { return isStarted; }  // stays true after the end
    bool IsRunning() const { return isRunning; }
    int RemainingTutorialSteps() const { return static_cast<int>(openTutorialSteps.size()); }
    // After the end, the last one.
    const ITutorialStep* CurrentTutorialStep() const { return currentTutorialStep.get(); }

    // For the steps:
    void AttachToCanvas(engine::SceneObject& object);
    // Runs a step inside of another one, which awaits it with `Finished`.
    engine::RoutineHandle Run(SharedTutorialStep step);
    void SetLocked(TutorialLock lock, bool isLocked);
    virtual bool CanBeAbandoned() const { return false; }  // a match cannot go on without its tutorial

    // While a lesson waits for the player to come back, it gives up the control of the menu.
    virtual void LeaveMenu() {}
    virtual bool TakeMenu() { return true; }  // false if something else controls it
    virtual bool HasMenu() const { return true; }

    engine::Signal<> TutorialFinishedSignal;
    engine::Signal<> TutorialStepFinishedSignal;

protected:
    void OnCreated() override;
    void OnDestroyed() override { UnlockAll(); }

    virtual void PrepareTutorialStart() {}
    virtual void FinishTutorialStep() { TutorialStepFinishedSignal.Dispatch(); }
    virtual void FinishTutorial();
    virtual void OnStepFailed() {}  // the remaining steps are skipped

private:
    engine::Routine ExecuteTutorial();
    engine::Routine RunStep(SharedTutorialStep step);
    void UnlockAll();

    engine::Ref<engine::Canvas> canvas;
    engine::Ref<engine::SceneObject> instanceContainer, inputBlocker;

    std::deque<SharedTutorialStep> openTutorialSteps;
    SharedTutorialStep currentTutorialStep;
    std::vector<TutorialLock> locks;
    bool isStarted = false;
    bool isRunning = false;
};

}
