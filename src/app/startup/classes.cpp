/*
 * Registers the classes of the start-up with the engine, from the loading screen and its dialogs
 * to the game loaders and the splash screen; a new class of this kind has to join one of these
 * lists.
 */
#include "app/classes.h"

#include "app/startup/game_loader.h"
#include "app/startup/loading_dialogs.h"
#include "app/startup/loading_screen_start.h"
#include "app/startup/open_dialog.h"
#include "app/startup/splash_screen.h"

namespace quintara::app {

void RegisterStartupClasses() {
    engine::Classes::Register<PreparedDialogOpener>();
    engine::Classes::Register<LoadingScreenStart, SceneLoadingDialog, SceneLoadingDialogContext, GameLoadingBar,
                              SceneReloadDialog>();
    engine::Classes::Register<GameLoader, MenuGameLoader, TutorialGameLoader>();
    engine::Classes::Register<SplashscreenController, LogoWidget, RandomGameObjectActivator>();
}

}
