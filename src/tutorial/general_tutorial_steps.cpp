/*
 * Implements the common tutorial steps and the TutorialSteps helpers that append some of them to a
 * list. Steps that act do so and return, while steps that wait look at their condition once a
 * frame. The two finishing steps wait for a loaded profile and then dispatch signals instead of
 * changing the user themselves.
 */
#include "tutorial/general_tutorial_steps.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "meta/menu/main_dialog.h"
#include "meta/world/tab/map_tab_panel.h"
#include "player/game_state.h"
#include "tutorial/tutorial_sequence_definition.h"
#include "tutorial/tutorial_service.h"
#include "tutorial/tutorial_signals.h"

namespace quintara::tutorial {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;
using engine::Routine;

void TutorialSteps::Do(std::function<void()> action) { Add<CustomTutorialStep>(std::move(action)); }
void TutorialSteps::Wait(float seconds) { Add<DelayTutorialStep>(seconds); }
void TutorialSteps::WaitUntil(std::function<bool()> condition) { Add<ConditionTutorialStep>(std::move(condition)); }

namespace {

// Serves both Lock and Unlock. The controller holds the state, so the lock outlasts this step,
// which ends at once.
class LockTutorialStep : public ITutorialStep {
public:
    LockTutorialStep(TutorialLock lock, bool isLocked) : lock(lock), isLocked(isLocked) {}
    Routine Execute(TutorialController& controller) override {
        controller.SetLocked(lock, isLocked);
        co_return;
    }

private:
    TutorialLock lock;
    bool isLocked;
};

// The finishing steps wait for this, because there is no progress to change before the profile is
// loaded.
bool HasUser() { return GetModel<player::IGameState>()->IsProfileLoaded(); }

}

void TutorialSteps::Lock(TutorialLock lock) { Add<LockTutorialStep>(lock, true); }
void TutorialSteps::Unlock(TutorialLock lock) { Add<LockTutorialStep>(lock, false); }

Routine LogTutorialStep::Execute(TutorialController&) {
    core::Logger<"TutorialLog">().LogInfo("[Tutorial Log] {0}", logText);
    co_return;
}

Routine DelayTutorialStep::Execute(TutorialController&) { co_await engine::Seconds(delay); }

Routine InstantiateSceneObjectTutorialStep::Execute(TutorialController&) {
    // Kept so that a later DestroySceneObjectTutorialStep can find the object.
    instance = &engine::Instantiate(*sceneObjectTemplate, parent.Get());
    co_return;
}

Routine DestroySceneObjectTutorialStep::Execute(TutorialController&) {
    // Asks for the instance only now, since it does not exist yet when the steps are put together.
    // The instantiating step must have run before.
    engine::Destroy(instantiator->Instance());
    co_return;
}

Routine CustomTutorialStep::Execute(TutorialController&) {
    action();
    co_return;
}

Routine ActionTutorialStep::Execute(TutorialController& controller) {
    // The base class is named because a plain Execute call would be virtual and start this
    // override again without end.
    const auto base = controller.StartRoutine(CustomTutorialStep::Execute(controller));
    co_await engine::Finished(base);
    co_await engine::NextFrame();
}

Routine ConditionTutorialStep::Execute(TutorialController&) {
    while (!condition()) co_await engine::NextFrame();
}

Routine NotifyFinishedTutorialStep::Execute(TutorialController&) {
    while (!HasUser()) co_await engine::NextFrame();
    GetSignal<IncremenetTutorialProgressSignal>().Dispatch();
}

Routine NotifyFinishedAsyncTutorialStep::Execute(TutorialController&) {
    while (!HasUser()) co_await engine::NextFrame();
    // Passes the present progress unchanged, so that only the id is new: with progress 4 and
    // tutorial 12 the signal carries 4 and 12.
    GetSignal<SetTutorialProgressSignal>().Dispatch(player::LocalUser().tutorialProgress.Value(), tutorial->Id());
    GetSignal<OnTutorialProgressUpdatedSignal>().Dispatch(*tutorial);
}

Routine WaitForMainDialogTutorialStep::Execute(TutorialController&) {
    while (!FindForegroundDialog<meta::MainDialog>()) co_await engine::NextFrame();
    // Goes on in the frame after the dialog was found in front, not in the same one.
    co_await engine::NextFrame();
}

WaitForMainDialogTabTutorialStep::WaitForMainDialogTabTutorialStep(std::vector<meta::EMainDialogTabs> tabs)
    : ConditionTutorialStep([tabs = std::move(tabs)] {
          const meta::MainDialog* const dialog = FindForegroundDialog<meta::MainDialog>();
          // One open tab of the list is enough. An empty list never matches, so the step would
          // wait forever.
          return dialog && std::ranges::any_of(tabs, [&](auto tab) { return dialog->IsTabOpened(tab); });
      }) {}

Routine WaitForMainDialogTransitionTutorialStep::Execute(TutorialController&) {
    // Without a main dialog or a map tab this stays false, and the step ends after one frame.
    bool isInTransition = false;
    do {
        // Yields before the first look, so that a transition which the preceding step has set off
        // can begin.
        co_await engine::NextFrame();
        const meta::MainDialog* const dialog = FindMainDialog();
        if (const auto* const map = dialog ? dynamic_cast<meta::MapTabPanel*>(dialog->Tabs().mapTab.Get()) : nullptr)
            isInTransition = map->isInTransition;
    } while (isInTransition);
}

}
