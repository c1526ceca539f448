#pragma once

#include "app/context/vellmora_game_context.h"
#include "engine/ref.h"
#include "meta/menu/menu_states.h"
#include "ui/sound/menu_audio_service.h"

namespace quintara::tutorial {
class MenuTutorialController;
}
namespace quintara::ui {
class DialogController;
}

namespace quintara::meta {

// The context of the menu's scene. It opens the dialogs that were open when the menu was left, or else the main
// dialog, and only then lets the menu actions run.
class MainMenuContextComponent : public app::VellmoraGameContext {
public:
    static void Describe(engine::Description<MainMenuContextComponent>& d);

protected:
    core::ConfigEntries GetConfigs() override;
    void OnBeforeInstallContext() override;
    void OnContextInstalled() override;
    void OnBeforeUninstallContext() override { LeaveMenu(); }
    void OnStarted() override;
    void OnDestroyed() override { LeaveMenu(); }  // before the dialogs close, which would start the next action

private:
    engine::Routine DelayCall();
    void OpenDialogs();
    void LeaveMenu();

    engine::Ref<ui::DialogController> dialogController;
    engine::Ref<ui::MenuAudioService> menuAudioService;
    engine::Ref<tutorial::MenuTutorialController> tutorialController;
    MainMenuState menuState;
};

}
