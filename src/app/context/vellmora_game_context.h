#pragma once

#include "core/messaging/scene_context.h"

namespace quintara::app {

// Counts how often the game was restarted since the program began.
class GameLoadModel : public core::IModel {
public:
    bool IsReload() const { return gameReloadCounter > 0; }

    bool isReloading = false;  // true until the loading screen is being loaded
    int gameReloadCounter = 0;
};

// The base of the contexts of the game's scenes. The first one installs the core context, which is never removed.
class VellmoraGameContext : public core::GameContextComponent {
public:
    static void Describe(engine::Description<VellmoraGameContext>& d);

protected:
    void OnBeforeInstallContext() override;

private:
    void EnsureCoreContext() const;
    void OnApplicationQuit();

    const core::GameContextDefinition* coreContext = nullptr;
};

}
