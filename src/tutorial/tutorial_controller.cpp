/*
 * Runs queued tutorial steps one at a time in a coroutine. RegisterSteps fills the queue and
 * StartTutorial begins the run, which takes a step from the front, waits for its routine and
 * reports its end until the queue is empty. The input blocker is down while a step runs and up
 * between steps. Locks set through SetLocked are kept in a list, so that the end of the tutorial
 * or the destruction of the controller can release what is left.
 */
#include "tutorial/tutorial_controller.h"

#include "app/services/camera_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "engine/type_key.h"
#include "engine/ui/canvas.h"
#include "engine/world.h"

namespace quintara::tutorial {

struct NewestTutorialController {
    engine::Ref<TutorialController> controller;
};

void TutorialController::Describe(engine::Description<TutorialController>& d) {
    using D = TutorialController;
    d.Base<Component>().Fields<&D::canvas, &D::instanceContainer, &D::inputBlocker>();
}

TutorialController* TutorialController::Instance() { return engine::The<NewestTutorialController>().controller.Get(); }

void TutorialController::OnCreated() {
    engine::The<NewestTutorialController>().controller = this;
    inputBlocker->SetActive(false);
}

void TutorialController::RegisterSteps(const TutorialSteps& steps) {
    if (isRunning) {
        openTutorialSteps.clear();
        FinishTutorial();
    }
    openTutorialSteps.insert(openTutorialSteps.end(), steps.begin(), steps.end());
}

void TutorialController::StartTutorial() {
    if (isRunning) return;
    isStarted = true;
    isRunning = true;
    canvas->SetCamera(core::GlobalContext::GetService<app::CameraService>()->GetMainCamera());
    inputBlocker->SetActive(true);
    PrepareTutorialStart();
    StartRoutine(ExecuteTutorial());
}

engine::Routine TutorialController::ExecuteTutorial() {
    auto& logger = core::Logger<TutorialController>();
    logger.LogInfo("Tutorial with {0} steps started", RemainingTutorialSteps());
    while (!openTutorialSteps.empty()) {
        // This member owns the step while its routine runs, since the queue no longer does. A null
        // entry starts no routine, but still goes through FinishTutorialStep.
        currentTutorialStep = std::move(openTutorialSteps.front());
        openTutorialSteps.pop_front();
        if (currentTutorialStep) {
            inputBlocker->SetActive(false);
            logger.LogInfo("Starting next tutorial step '{0}'", engine::SimpleName(typeid(*currentTutorialStep)));
            const auto step = StartRoutine(currentTutorialStep->Execute(*this));
            // TutorialAbandoned has no base class, so the handler for std::exception would not
            // catch it. In both cases the cleared queue ends the loop: if the second of three
            // steps throws, the third never runs, while FinishTutorialStep is still called for the
            // second.
            try {
                co_await engine::Finished(step);
            } catch (const TutorialAbandoned&) {
                logger.LogInfo("The player has left the tutorial");
                openTutorialSteps.clear();
                OnStepFailed();
            } catch (const std::exception& exception) {
                logger.LogException("TutorialStep", exception);
                openTutorialSteps.clear();
                OnStepFailed();
            }
            inputBlocker->SetActive(true);
        }
        FinishTutorialStep();
    }
    FinishTutorial();  // this may start the next tutorial
    inputBlocker->SetActive(false);
    logger.LogInfo("Tutorial finished");
}

void TutorialController::FinishTutorial() {
    isRunning = false;
    UnlockAll();
    TutorialFinishedSignal.Dispatch();
}

void TutorialController::AttachToCanvas(engine::SceneObject& object) {
    if (instanceContainer) object.SetParent(instanceContainer.Get(), false);
}

engine::RoutineHandle TutorialController::Run(SharedTutorialStep step) {
    return StartRoutine(RunStep(std::move(step)));
}

// The parameter keeps the step alive while its routine runs.
engine::Routine TutorialController::RunStep(SharedTutorialStep step) {
    const auto routine = StartRoutine(step->Execute(*this));
    co_await engine::Finished(routine);
}

// Calls the lock on each request, even a repeated one. A lock set twice is listed twice, and a
// single release erases both entries.
void TutorialController::SetLocked(TutorialLock lock, bool isLocked) {
    if (isLocked)
        locks.push_back(lock);
    else
        std::erase(locks, lock);
    lock(*this, isLocked);
}

void TutorialController::UnlockAll() {
    // The list is emptied before the calls, so a lock that calls SetLocked in turn does not change
    // the vector being walked.
    for (const TutorialLock lock : std::exchange(locks, {})) lock(*this, false);
}

}
