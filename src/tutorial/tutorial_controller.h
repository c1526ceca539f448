#pragma once

#include <deque>

#include "engine/component.h"
#include "engine/signal.h"
#include "tutorial/tutorial_step.h"

namespace quintara::engine {
class Canvas;
}

namespace quintara::tutorial {

// Thrown by a step, where the controller allows it, when the player has gone another way. The rest is left out.
struct TutorialAbandoned {};

// Runs the steps of a tutorial one after another, and blocks all input between them. What a step shows lies on the
// controller's canvas.
class TutorialController : public engine::Component {
public:
    static void Describe(engine::Description<TutorialController>& d);
    static TutorialController* Instance();  // the newest, or null when that is gone

    void RegisterSteps(const TutorialSteps& steps);  // of a running tutorial they replace those still to come
    void StartTutorial();                            // does nothing while one is running

    bool IsStarted() const { return isStarted; }  // ever
    bool IsRunning() const { return isRunning; }
    int RemainingTutorialSteps() const { return static_cast<int>(openTutorialSteps.size()); }
    const ITutorialStep* CurrentTutorialStep() const { return currentTutorialStep.get(); }  // the last one, at the end

    // For steps.
    void AttachToCanvas(engine::SceneObject& object);
    engine::RoutineHandle Run(SharedTutorialStep step);  // inside of another step, which awaits it with Finished
    void SetLocked(TutorialLock lock, bool isLocked);
    virtual bool CanBeAbandoned() const { return false; }  // a match cannot go on without its tutorial

    // A lesson that waits until the player comes back leaves the menu to others meanwhile.
    virtual void LeaveMenu() {}
    virtual bool TakeMenu() { return true; }  // false while others have it
    virtual bool HasMenu() const { return true; }

    engine::Signal<> TutorialFinishedSignal;
    engine::Signal<> TutorialStepFinishedSignal;

protected:
    void OnCreated() override;
    void OnDestroyed() override { UnlockAll(); }

    virtual void PrepareTutorialStart() {}
    virtual void FinishTutorialStep() { TutorialStepFinishedSignal.Dispatch(); }
    virtual void FinishTutorial();
    virtual void OnStepFailed() {}  // the rest of the tutorial is left out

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
