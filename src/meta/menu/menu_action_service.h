#pragma once

#include <deque>
#include <memory>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "meta/menu/menu_actions.h"
#include "meta/menu/menu_states.h"

namespace quintara::meta {

struct MenuActionHandle {
    int handle = 0;  // 0: no action

    bool IsValid() const { return handle > 0; }
};

enum class EMenuActionState { Unknown, Scheduled, Executing, Finished };

// Runs actions one at a time, in the order of scheduling. A run starts when the menu is idle: the main dialog is in
// front, no authority state is present, and the menu authority is free. From then on it holds the authority and goes on
// until the queue is empty. The queue outlives scenes, so what is scheduled in a match waits for the menu. It also
// waits while the player does not see the menu, because the game is in the background or about to load another scene.
class MenuActionService : public core::IService {
public:
    MenuActionService();

    MenuActionHandle ScheduleAction(std::shared_ptr<IMenuAction> action);
    EMenuActionState GetActionState(MenuActionHandle handle) const;
    bool CancelAction(MenuActionHandle handle);  // false if the action is no longer waiting

    bool CanExecuteActions() const;  // the menu is idle
    bool IsExecuting() const { return executing.handle.IsValid(); }

    // No run starts until each anchor that disabled execution has enabled it again. A run that has started continues.
    void DisableExecution(const engine::Living& anchor);
    void EnableExecution(const engine::Living& anchor);

    // Called when the menu is left: the running action counts as finished, and the others wait for the next run.
    void AbandonExecution();

private:
    struct ScheduledAction {
        MenuActionHandle handle;
        std::shared_ptr<IMenuAction> action;
    };

    void GoOnSoon();  // starts or continues a run, in the next frame
    void ExecuteActions();
    void ContinueExecution();
    void ExecuteNextAction();
    void OnActionFinished(int handle);
    void RetireAction();
    void FinishExecution();

    MenuActionExecutionState menuState;
    std::deque<ScheduledAction> actions;
    ScheduledAction executing;
    core::AnchoredBool isExecutionEnabled{true};
    MenuStateQuery menuStateQuery;
    int nextHandleId = 1, lastExecutedHandleId = 0;
    bool isRunning = false;        // from taking the authority until the queue is empty
    bool isInsideExecute = false;  // a ContinueExecution inside of Execute leaves the next action to the outer one
};

}
