#pragma once

#include "app/context/vellmora_game_context.h"
#include "engine/ref.h"
#include "ui/sound/menu_audio_service.h"

namespace quintara::ui {
class DialogController;
}

namespace quintara::meta {

// The context of the menu's scene. It keeps the dialogs that are open when another scene is loaded, and opens them
// again when the menu comes back.
class MainMenuContextComponent : public app::VellmoraGameContext {
public:
    static void Describe(engine::Description<MainMenuContextComponent>& d);

protected:
    core::ConfigEntries GetConfigs() override;
    void OnContextInstalled() override;
    void OnBeforeUninstallContext() override;
    void OnStarted() override;

private:
    engine::Routine Begin();

    engine::Ref<ui::DialogController> dialogController;
    engine::Ref<ui::MenuAudioService> menuAudio;  // may be missing
};

}
