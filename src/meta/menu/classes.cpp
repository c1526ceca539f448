/*
 * Registers the menu's classes with the engine and binds two services and a command for failures
 * in a match. The command does not run a failure's handler at once but wraps it into a menu
 * action, and the action service decides when it runs. The handle of that action is the command's
 * only state: with it, further failures are ignored while one waits, and the waiting one is
 * cancelled when a user is loaded.
 */
#include "meta/classes.h"

#include "app/services/error_service.h"
#include "meta/menu/banderole_controller.h"
#include "meta/menu/currency_bar_widget_controller.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/menu/ingame_notification_controller.h"
#include "meta/menu/main_dialog.h"
#include "meta/menu/main_dialog_layouter.h"
#include "meta/menu/main_dialog_top_bar.h"
#include "meta/menu/main_menu_context.h"
#include "meta/menu/menu_action_service.h"
#include "meta/menu/online_counter_controller.h"
#include "meta/menu/scene_loading_curtain.h"
#include "meta/menu/top_hud_sorter.h"
#include "player/game_state.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::meta {

namespace {

// Handles the first failure of a match when the menu is idle, unless the game has been reloaded by then.
class FailureInMatchCommand : public core::ICommand<engine::Callback<>> {
public:
    FailureInMatchCommand() {
        core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListener(
            engine::Bind(this, [this](const player::User&) {
                // An action that has already begun is left alone, since IsWaiting is true for the
                // state Scheduled only.
                if (IsWaiting()) Actions().CancelAction(action);
            }));
    }

    void Execute(const engine::Callback<>& handleFailure) override {
        // Of three failures in a row, the first handler is kept and the other two are dropped.
        if (IsWaiting()) return;
        // Captures the handler by copy, because the action runs after Execute has returned.
        const DelegatedMenuAction::Work handle = [handleFailure](const engine::Callback<>& finishedCallback) {
            handleFailure();
            const auto* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
            // Without a popup, the game is already reloading, which ends this action.
            if (dialogs->IsDialogOpen<ui::PopupDialog>()) finishedCallback();
        };
        action = Actions().ScheduleAction(std::make_shared<DelegatedMenuAction>(handle));
    }

private:
    // Looked up at each use: the command is constructed while the services are still being bound.
    static MenuActionService& Actions() { return *core::GlobalContext::GetService<MenuActionService>(); }
    // Before the first failure, the service is asked about a default handle.
    bool IsWaiting() const { return Actions().GetActionState(action) == EMenuActionState::Scheduled; }

    MenuActionHandle action;
};

// Binds these services in the core context, because they outlive the menu's scene.
struct MenuServicesConfig : engine::WithoutFields<MenuServicesConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override {
        binder.BindService(std::make_shared<MenuActionService>());
        binder.BindService(std::make_shared<MenuStateService>());
        binder.BindCommand<app::FailureInMatchSignal>(std::make_shared<FailureInMatchCommand>());
    }
};

}

void RegisterMenuClasses() {
    engine::Classes::Register<MenuServicesConfig>();
    engine::Classes::Register<MainMenuContextComponent, SceneLoadingCurtain>();
    engine::Classes::Register<MainDialog, MainDialogLayouter, MainDialogTopBar, LocalizedTabPanel>();
    engine::Classes::Register<FriendOnlineCounterController, ClanOnlineCounterController>();
    engine::Classes::Register<TopHudSorter, BanderoleController, SimpleTabBanderole, AreaTabBanderole>();
    engine::Classes::Register<CurrencyBarWidget, CurrencyBarWidgetController, CurrencyCollectAnimator>();
    engine::Classes::Register<IngameNotificationController, IngameNotification, IngameNotificationConfig>();
}

}
