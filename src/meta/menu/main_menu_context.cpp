/*
 * Sets up the menu's services and commands, brings back its dialogs and controls when menu actions
 * may run. Execution is disabled before the context is installed, so whatever DelayCall schedules
 * only queues up. DelayCall then opens the dialogs, adds `menuState` and enables execution as its
 * last step. When another scene is about to load, the open dialogs are stored in MenuRuntimeState,
 * from which OpenDialogs recovers them in the next menu. LeaveMenu undoes the registration.
 */
#include "meta/menu/main_menu_context.h"

#include "app/scenes/game_scenes.h"
#include "app/scenes/match_loading_signals.h"
#include "app/services/menu_authority_service.h"
#include "app/services/native_bridges.h"
#include "app/services/runtime_state_model.h"
#include "core/messaging/bind_signal.h"
#include "core/messaging/game_context.h"
#include "meta/menu/main_dialog.h"
#include "meta/menu/menu_action_service.h"
#include "meta/menu/menu_runtime_state.h"
#include "meta/profile/show_player_profile.h"
#include "meta/progression/decks/spell_deck_dialog.h"
#include "meta/progression/spell_deck_signals.h"
#include "meta/settings/game_rating.h"
#include "player/game_state.h"
#include "tutorial/menu_tutorial_controller.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup.h"

namespace quintara::meta {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

// Saves the open dialogs before a scene is loaded. Those that cannot be recovered are dropped from
// the local list first and stay open on the screen.
class StoreMenuStateCommand : public core::ICommand<> {
public:
    explicit StoreMenuStateCommand(engine::Ref<ui::DialogController> controller) : controller(std::move(controller)) {}

    void Execute() override {
        auto dialogs = controller->GetOpenDialogs();
        std::erase_if(dialogs, [](const ui::ADialog* dialog) { return !dialog->CanBeRecovered(); });
        GetModel<app::RuntimeStateModel>()->GetRuntimeState<MenuRuntimeState>().dialogSnapshot.TakeSnapshot(dialogs);
    }

private:
    engine::Ref<ui::DialogController> controller;
};

class UiSystemConfig : public core::IConfigEntry {
public:
    explicit UiSystemConfig(engine::Ref<ui::DialogController> controller) : controller(std::move(controller)) {}

    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<app::BeforeLoadingSceneSignal>(std::make_shared<StoreMenuStateCommand>(controller));
    }

private:
    engine::Ref<ui::DialogController> controller;
};

class MetaLoopConfig : public core::IConfigEntry {
public:
    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<ShowPlayerProfileSignal>(std::make_shared<ShowPlayerProfileCommand>());
        binder.BindCommand<RateGameSignal>(std::make_shared<RateGameCommand>());
        core::BindSignal<ShowSpellDeckSignal>(binder, engine::Bind<&ShowSpellDeckCommand>());
        binder.BindService(std::make_shared<app::MenuAuthorityService>());
    }
};

class MenuAudioConfig : public core::IConfigEntry {
public:
    explicit MenuAudioConfig(engine::Ref<ui::MenuAudioService> audio) : audio(std::move(audio)) {}

    // An empty owner and a raw address make a shared_ptr without a reference count. It never
    // deletes the audio service, and it does not keep it alive either.
    void Bind(core::ContextBinder& binder) override {
        // Owned by the scene.
        binder.BindService(std::shared_ptr<ui::MenuAudioService>(std::shared_ptr<void>(), &*audio));
    }

private:
    engine::Ref<ui::MenuAudioService> audio;
};

// Reads and clears the state in one step, so the notice appears once. A state of 0 means that a
// match began to load after the notice was scheduled, or that an earlier notice has used it up. A
// state of 1 gives the text for a left match, any other value the one for the reward.
void ShowMatchNotice() {
    const int state = std::exchange(player::LocalUser().lastMatchState, 0);
    if (state == 0) return;
    const bool hasLeft = state == 1;  // otherwise the server has settled a won match while he was away
    ui::ShowNotice(
        "MainMenuContext-MatchLeft",
        ui::LocalizedText(hasLeft ? "label_left_match_header" : "label_match_login_reward_header"),
        ui::LocalizedText(hasLeft ? "label_left_match_description" : "label_match_login_reward_description"));
}

// The state stays set until the notice is shown, so that no lesson comes first.
void CheckMatchLeft() {
    if (player::LocalUser().lastMatchState == 0) return;
    GetService<MenuActionService>()->ScheduleAction(
        std::make_shared<DelegatedMenuAction>(engine::Bind<&ShowMatchNotice>()));
}

// Unlike the match state, this flag is cleared as soon as the notice is scheduled, so a later menu
// does not schedule a second one.
void CheckRefunds() {
    if (!std::exchange(player::LocalUser().processedRefunds, false)) return;
    GetService<MenuActionService>()->ScheduleAction(CreateNoticeAction(
        "MainMenuContext-Refund", "label_processed_refunds_header", "label_processed_refunds_description"));
}

}

void MainMenuContextComponent::Describe(engine::Description<MainMenuContextComponent>& d) {
    using D = MainMenuContextComponent;
    d.Base<VellmoraGameContext>().Fields<&D::dialogController, &D::menuAudioService, &D::tutorialController>();
}

core::ConfigEntries MainMenuContextComponent::GetConfigs() {
    return {std::make_shared<UiSystemConfig>(dialogController), std::make_shared<MetaLoopConfig>(),
            std::make_shared<MenuAudioConfig>(menuAudioService)};
}

void MainMenuContextComponent::OnBeforeInstallContext() {
    VellmoraGameContext::OnBeforeInstallContext();
    // Adds this component as an anchor that blocks execution until DelayCall or LeaveMenu removes
    // it.
    GetService<MenuActionService>()->DisableExecution(*this);
}

void MainMenuContextComponent::OnContextInstalled() { app::DisplayManager::SetKeepScreenOn(false); }

// Nobody would see an action that begins while another scene is being loaded, so the actions wait for the next menu.
void MainMenuContextComponent::OnStarted() {
    GetSignal<app::BeforeLoadingSceneSignal>().AddListener(engine::Bind(this, [this] {
        // Disabling comes first, so that no queued action can follow the one that is abandoned
        // next.
        GetService<MenuActionService>()->DisableExecution(*this);
        GetService<MenuActionService>()->AbandonExecution();
    }));
    // The player would take a notice on his last match for one on this match.
    GetSignal<app::MatchLoadingStartedSignal>().AddListener(
        engine::Bind(this, [] { player::LocalUser().lastMatchState = 0; }));
    StartRoutine(DelayCall());
}

// The order matters: the dialogs must be open before the tutorial and the notices are set up, and
// execution comes last because EnableExecution starts the queue at once if the menu states allow
// it.
engine::Routine MainMenuContextComponent::DelayCall() {
    co_await engine::NextFrame();
    co_await engine::EndOfFrame();
    OpenDialogs();
    if (tutorialController) tutorialController->Initialize();
    CheckMatchLeft();
    CheckRefunds();
    GetSignal<player::UpdateGameStateSignal>().Dispatch(player::EGameStates::MainMenu);
    GetService<MenuStateService>()->AddState(menuState);
    // At the start of the game the loading screen covers the menu until the map is ready.
    const auto isSeen = [] {
        return !engine::The<engine::SceneSystem>().FindScene(app::Scenes::LoadingScreen.sceneName);
    };
    // The routine goes on once the loading screen's scene is no longer found. When the menu is
    // entered without that scene, the condition holds from the start.
    co_await engine::Until(isSeen);
    GetService<MenuActionService>()->EnableExecution(*this);
}

void MainMenuContextComponent::OpenDialogs() {
    // There is no runtime state until a menu has been left once, so on the first start this is
    // null and the main dialog opens below.
    if (auto* const state = GetModel<app::RuntimeStateModel>()->GetRuntimeStateIfAvailable<MenuRuntimeState>()) {
        state->dialogSnapshot.Recover(*dialogController);
        // Emptied after use, so that a later menu cannot bring back these dialogs again.
        state->dialogSnapshot.Reset();
    }
    // The snapshot is empty when the menu was left before its first dialog had opened.
    if (dialogController->GetOpenDialogs().empty()) ui::OpenDialog<MainDialog>();
}

// Runs both when the context is uninstalled and when the component is destroyed, so every step
// must bear being repeated. AbandonExecution returns at once if nothing is running.
void MainMenuContextComponent::LeaveMenu() {
    const auto actions = GetService<MenuActionService>();
    actions->AbandonExecution();
    // Must precede EnableExecution, which tries to start the queue: without MainMenuState the
    // query fails, and the remaining actions stay queued.
    GetService<MenuStateService>()->RemoveState(menuState);
    actions->EnableExecution(*this);
}

}
