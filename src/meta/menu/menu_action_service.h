#pragma once

#include <deque>
#include <memory>

#include "core/messaging/binding.h"
#include "meta/menu/menu_actions.h"

namespace quintara::meta {

struct MenuActionHandle {
    int handle = 0;  // 0: no action

    bool IsValid() const { return handle > 0; }
};

// Runs actions one at a time, in the order of scheduling, and only while the menu is shown.
class MenuActionService : public core::IService {
public:
    MenuActionHandle ScheduleAction(std::shared_ptr<IMenuAction> action);
    bool CanExecuteActions() const;
    bool IsExecuting() const { return executing.handle.IsValid(); }

    void OnMenuReady();
    void OnMenuLeft();  // a running action counts as finished, because its dialog has gone with the scene

private:
    struct ScheduledAction {
        MenuActionHandle handle;
        std::shared_ptr<IMenuAction> action;
    };

    void ExecuteActions();
    void OnActionFinished(int handle);

    std::deque<ScheduledAction> actions;
    ScheduledAction executing;
    bool isMenuReady = false;
    int nextHandleId = 1;
};

}
