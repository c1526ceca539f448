#include "meta/menu/menu_action_service.h"

#include <utility>

#include "core/logging/log_manager.h"
#include "engine/leftovers.h"
#include "player/game_state.h"

namespace quintara::meta {

MenuActionHandle MenuActionService::ScheduleAction(std::shared_ptr<IMenuAction> action) {
    core::Logger<MenuActionService>().LogDebug("Menu action scheduled.");
    const MenuActionHandle handle{nextHandleId++};
    actions.push_back({handle, std::move(action)});
    ExecuteActions();
    return handle;
}

bool MenuActionService::CanExecuteActions() const {
    return isMenuReady && core::GlobalContext::GetModel<player::IGameState>()->State() == player::EGameStates::MainMenu;
}

void MenuActionService::OnMenuReady() {
    isMenuReady = true;
    ExecuteActions();
}

void MenuActionService::OnMenuLeft() {
    isMenuReady = false;
    if (IsExecuting()) OnActionFinished(executing.handle.handle);
}

void MenuActionService::ExecuteActions() {
    if (IsExecuting() || actions.empty() || !CanExecuteActions()) return;
    core::Logger<MenuActionService>().LogDebug("Executing next menu action.");
    executing = std::move(actions.front());
    actions.pop_front();
    executing.action->Execute(
        engine::Bind(this, [this, handle = executing.handle.handle] { OnActionFinished(handle); }));
}

void MenuActionService::OnActionFinished(int handle) {
    if (handle != executing.handle.handle) return;
    core::Logger<MenuActionService>().LogDebug("Menu action finished.");
    engine::The<engine::Leftovers>().Keep(std::exchange(executing, {}).action);
    ExecuteActions();
}

}
