#include "meta/menu/menu_action_service.h"

#include <algorithm>
#include <utility>

#include "app/context/application_signals.h"
#include "app/context/application_state.h"
#include "app/context/vellmora_game_context.h"
#include "app/services/menu_authority_service.h"
#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "engine/leftovers.h"
#include "meta/rewards/rewards_dialog.h"
#include "player/game_state.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::meta {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

MenuActionService::MenuActionService() {
    menuStateQuery.With<MainMenuState>().With<MainDialogState>().Without<IAuthorityState>();
    GetSignal<MenuStatesChangedSignal>().AddListener(Bind<&MenuActionService::GoOnSoon>(this));
    GetSignal<app::GameFromBackgroundSignal>().AddListener(Bind(this, [this](engine::TimeSpan) { ExecuteActions(); }));
    GetSignal<ui::DialogClosedSignal>().AddListener(Bind(this, [this](engine::TypeKey) { GoOnSoon(); }));
}

MenuActionHandle MenuActionService::ScheduleAction(std::shared_ptr<IMenuAction> action) {
    core::Logger<MenuActionService>().LogDebug("Menu action scheduled.");
    const MenuActionHandle handle{nextHandleId++};
    actions.push_back({handle, std::move(action)});
    ExecuteActions();
    return handle;
}

EMenuActionState MenuActionService::GetActionState(MenuActionHandle handle) const {
    if (!handle.IsValid()) return EMenuActionState::Unknown;
    if (handle.handle <= lastExecutedHandleId) return EMenuActionState::Finished;
    if (handle.handle == executing.handle.handle) return EMenuActionState::Executing;
    const auto hasHandle = [&](const ScheduledAction& each) { return each.handle.handle == handle.handle; };
    return std::ranges::any_of(actions, hasHandle) ? EMenuActionState::Scheduled : EMenuActionState::Unknown;
}

bool MenuActionService::CancelAction(MenuActionHandle handle) {
    const auto isMeant = [&](const ScheduledAction& each) { return each.handle.handle == handle.handle; };
    const bool isFound = std::erase_if(actions, isMeant) > 0;
    if (isFound) core::Logger<MenuActionService>().LogInfo("Menu action canceled");
    return isFound;
}

bool MenuActionService::CanExecuteActions() const {
    return isExecutionEnabled && GetModel<player::IGameState>()->State() == player::EGameStates::MainMenu &&
           GetService<MenuStateService>()->Query(menuStateQuery);
}

void MenuActionService::DisableExecution(const engine::Living& anchor) {
    isExecutionEnabled.AddAnchor(anchor);
    core::Logger<MenuActionService>().LogDebug("Execution disabled: {0}", engine::SimpleName(typeid(anchor)));
}

void MenuActionService::EnableExecution(const engine::Living& anchor) {
    core::Logger<MenuActionService>().LogDebug("Execution enabled: {0}", engine::SimpleName(typeid(anchor)));
    isExecutionEnabled.RemoveAnchor(anchor);
    ExecuteActions();
}

void MenuActionService::AbandonExecution() {
    if (!isRunning) return;
    if (IsExecuting()) RetireAction();
    isExecutionEnabled.AddAnchor(menuState);  // or removing `menuState` would start the next run
    FinishExecution();
    isExecutionEnabled.RemoveAnchor(menuState);
}

// A minimized game goes on, and one that reloads first waits for its open requests. Nobody would read a notice then.
static bool IsMenuUnwatched() {
    return GetModel<app::IApplicationState>()->IsInBackground() || GetModel<app::GameLoadModel>()->isReloading;
}

// A popup closes before it calls its button's callback. An action that began in between would open its dialog first,
// and the callback's dialog would replace it.
void MenuActionService::GoOnSoon() {
    const auto goOn = [this] {
        ExecuteActions();
        ContinueExecution();
    };
    GetService<app::TimerService>()->AddTimer(Bind(this, goOn), 0);
}

void MenuActionService::ExecuteActions() {
    auto& authorityChanged = GetSignal<app::MenuAuthorityChangedSignal>();
    authorityChanged.RemoveListener(Bind<&MenuActionService::ExecuteActions>(this));
    if (isRunning || actions.empty() || !CanExecuteActions() || IsMenuUnwatched()) return;
    if (!GetService<app::MenuAuthorityService>()->Authorize("MenuActionService", *this)) {
        return authorityChanged.AddListener(Bind<&MenuActionService::ExecuteActions>(this));
    }
    if (std::exchange(isRunning, true)) return;  // a listener of the authority change has started the run
    core::Logger<MenuActionService>().LogDebug("Executing menu actions.");
    GetService<MenuStateService>()->AddState(menuState);
    ContinueExecution();
}

static bool IsPopupOrRewardOpen() {
    const auto* const dialogs = GetService<ui::DialogControllerService>()->Controller();
    return dialogs && (dialogs->IsDialogOpen<ui::PopupDialog>() || dialogs->IsDialogOpen<RewardsDialog>());
}

// The player first sees the popup or reward that a finished action has left open. Another one would replace it.
void MenuActionService::ContinueExecution() {
    if (isInsideExecute) return;
    while (isRunning && !IsExecuting() && !IsPopupOrRewardOpen())
        actions.empty() ? FinishExecution() : ExecuteNextAction();
}

void MenuActionService::ExecuteNextAction() {
    core::Logger<MenuActionService>().LogDebug("Executing next menu action.");
    executing = std::move(actions.front());
    actions.pop_front();
    const int handle = executing.handle.handle;
    isInsideExecute = true;
    try {
        executing.action->Execute(Bind(this, [this, handle] { OnActionFinished(handle); }));
    } catch (const std::exception& exception) {  // a failed action must not stop the queue
        core::Logger<MenuActionService>().LogException("MenuAction", exception);
        OnActionFinished(handle);
    }
    isInsideExecute = false;
}

void MenuActionService::OnActionFinished(int handle) {
    if (handle != executing.handle.handle) return;  // the action was abandoned, or has already called back
    RetireAction();
    if (!isInsideExecute) GoOnSoon();
}

void MenuActionService::RetireAction() {
    core::Logger<MenuActionService>().LogDebug("Menu action finished.");
    lastExecutedHandleId = executing.handle.handle;
    engine::The<engine::Leftovers>().Keep(std::exchange(executing, {}).action);
}

void MenuActionService::FinishExecution() {
    core::Logger<MenuActionService>().LogDebug("Menu actions finished.");
    isRunning = false;
    GetService<MenuStateService>()->RemoveState(menuState);
    // A listener of the state change may have started the next run under the same authority.
    if (!isRunning) GetService<app::MenuAuthorityService>()->ReleaseAuthority(*this);
}

}
