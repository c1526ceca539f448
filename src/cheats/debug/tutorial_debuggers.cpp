/*
 * Starts tutorials on demand, one for the menu and one scripted here for a match.
 * DebugTutorialStep takes authority over the menu, registers the steps of the definition and
 * starts the inherited controller, whose progress comes back through the two Finish overrides; the
 * last of them gives the menu back. TutorialTester instead fills and starts a fresh controller
 * made from its template.
 */
#include "cheats/debug/tutorial_debuggers.h"

#include "app/services/menu_authority_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/match_wait_steps.h"
#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;

static auto& DebugLog() { return core::Logger<"TutorialDebugger">(); }

void DebugMenuTutorialController::Describe(engine::Description<DebugMenuTutorialController>& d) {
    using D = DebugMenuTutorialController;
    d.Base<tutorial::TutorialController>()
        .Fields<&D::TutorialDefinition>()
        .Call<&D::ResetTutorialProgress>("ResetTutorialProgress")
        .Call<&D::IsReadyToStart>("IsReadyToStart")
        .Call<&D::DebugTutorialStep>("DebugTutorialStep");
}

void DebugMenuTutorialController::ResetTutorialProgress() {
    player::User& user = player::LocalUser();
    // Cleared before the value below is set, so that code reacting to SetValue finds both kinds of
    // progress already reset.
    user.asynchronousTutorialProgress.clear();
    user.tutorialProgress.SetValue(0);
    DebugLog().LogInfo("Tutorial progress reset.");
}

void DebugMenuTutorialController::IsReadyToStart() {
    DebugLog().LogInfo("Ready to start: {0}", TutorialDefinition->IsReadyToStart());
}

void DebugMenuTutorialController::DebugTutorialStep() {
    // Both checks come before anything is changed, so a refused call leaves the steps and counters
    // as they were. Asking IsRunning first also avoids requesting the authority again during a
    // run.
    if (IsRunning()) return DebugLog().LogWarning("Tutorial already running!");
    if (!TakeMenu()) return DebugLog().LogWarning("Not authorized!");
    RegisterSteps(TutorialDefinition->GetTutorialSteps());
    finishedSteps = 0;
    // Counted after the registration and before the start, while no step is done yet. Both
    // counters must be set by then, in case a step finishes inside StartTutorial.
    totalSteps = RemainingTutorialSteps();
    StartTutorial();
}

void DebugMenuTutorialController::FinishTutorialStep() {
    tutorial::TutorialController::FinishTutorialStep();
    DebugLog().LogDebug("Finished {0}/{1} steps", ++finishedSteps, totalSteps);
}

void DebugMenuTutorialController::FinishTutorial() {
    tutorial::TutorialController::FinishTutorial();
    DebugLog().LogDebug("Debug Tutorial finished.");
    // Comes last, so the menu stays reserved until the base class has finished its own work.
    LeaveMenu();
}

void DebugMenuTutorialController::LeaveMenu() { GetService<app::MenuAuthorityService>()->ReleaseAuthority(*this); }

bool DebugMenuTutorialController::TakeMenu() {
    return GetService<app::MenuAuthorityService>()->Authorize("DebugTutorial", *this);
}

void TutorialTester::Describe(engine::Description<TutorialTester>& d) {
    using D = TutorialTester;
    d.Base<Component>().Fields<&D::controllerTemplate, &D::someTemplate>().Call<&D::StartTestTutorial>(
        "StartTestTutorial");
}

void TutorialTester::StartTestTutorial() {
    tutorial::TutorialController& controller = engine::Instantiate(*controllerTemplate);
    // Created apart from the list because two steps share it: this one makes the object, and the
    // destroying step below gets the same pointer to find what it must remove.
    const auto instantiate = std::make_shared<tutorial::InstantiateSceneObjectTutorialStep>(*someTemplate);
    tutorial::TutorialSteps steps;
    steps.Add<tutorial::LogTutorialStep>("Hello World from the new Tutorial! :D");
    steps.Add<tutorial::WaitForNextWaveTutorialStep>();
    steps.Add(instantiate);
    steps.Wait(5);
    steps.Add<tutorial::DestroySceneObjectTutorialStep>(instantiate);
    steps.Add<tutorial::LogTutorialStep>("Tutorial already finished :(");
    controller.RegisterSteps(steps);
    controller.StartTutorial();
}

}
