#include "meta/menu/main_menu_context.h"

#include "app/scenes/scenes.h"
#include "app/services/runtime_state_model.h"
#include "core/messaging/game_context.h"
#include "meta/menu/menu_action_service.h"
#include "meta/menu/menu_runtime_state.h"
#include "platform/native_bridges.h"
#include "player/game_state.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

namespace {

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
    UiSystemConfig(engine::Ref<ui::DialogController> controller, engine::Ref<ui::MenuAudioService> audio)
        : controller(std::move(controller)),
          audio(std::move(audio)) {}

    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<app::BeforeLoadingSceneSignal>(std::make_shared<StoreMenuStateCommand>(controller));
        if (audio) binder.BindService(std::shared_ptr<ui::MenuAudioService>(std::shared_ptr<void>(), audio.Get()));
    }

private:
    engine::Ref<ui::DialogController> controller;
    engine::Ref<ui::MenuAudioService> audio;
};

}

void MainMenuContextComponent::Describe(engine::Description<MainMenuContextComponent>& d) {
    d.Base<VellmoraGameContext>()
        .Fields<&MainMenuContextComponent::dialogController, &MainMenuContextComponent::menuAudio>();
}

core::ConfigEntries MainMenuContextComponent::GetConfigs() {
    return {std::make_shared<UiSystemConfig>(dialogController, menuAudio)};
}

void MainMenuContextComponent::OnContextInstalled() {
    core::GlobalContext::GetSignal<player::UpdateGameStateSignal>().Dispatch(player::EGameStates::MainMenu);
    platform::DisplayManager::SetKeepScreenOn(false);
}

void MainMenuContextComponent::OnBeforeUninstallContext() { GetService<MenuActionService>()->OnMenuLeft(); }

void MainMenuContextComponent::OnStarted() { StartRoutine(Begin()); }

engine::Routine MainMenuContextComponent::Begin() {
    co_await engine::NextFrame();
    co_await engine::EndOfFrame();
    auto* const state = GetModel<app::RuntimeStateModel>()->GetRuntimeStateIfAvailable<MenuRuntimeState>();
    if (state) {
        state->dialogSnapshot.Recover(*dialogController);
        state->dialogSnapshot.Reset();
    }
    GetService<MenuActionService>()->OnMenuReady();
}

}
