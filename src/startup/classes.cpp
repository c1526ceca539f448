/*
 * Enters the startup folder's components, definitions and dialogs in the engine's class registry.
 * It is the registry in which core_context.cpp looks up configuration entries by name, and a class
 * that is not registered cannot be found there.
 */
#include "startup/classes.h"

#include "startup/application_lifecycle.h"
#include "startup/core_context.h"
#include "startup/game_loader.h"
#include "startup/loading_dialogs.h"
#include "startup/loading_screen_start.h"
#include "startup/open_dialog.h"
#include "startup/splash_screen.h"

namespace quintara::startup {

void RegisterClasses() {
    engine::Classes::Register<CoreContextDefinition, LogReceiverConfig, LoadingScreenContextComponent>();
    engine::Classes::Register<UpdateSignalComponent, BackgroundComponent, CameraRegister>();
    engine::Classes::Register<PreparedDialogOpener>();
    engine::Classes::Register<LoadingScreenStart, SceneLoadingDialog, SceneLoadingDialogContext, GameLoadingBar,
                              SceneReloadDialog>();
    engine::Classes::Register<GameLoader, MenuGameLoader, TutorialGameLoader>();
    engine::Classes::Register<SplashscreenController, LogoWidget, RandomGameObjectActivator>();
}

}
