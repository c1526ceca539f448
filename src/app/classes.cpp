#include "app/classes.h"

#include "app/assets/async_views.h"
#include "app/assets/shader_prewarmer.h"
#include "app/assets/sprite_atlas_service.h"
#include "app/assets/transform_views.h"
#include "app/assets/view_components.h"
#include "app/context/application_lifecycle.h"
#include "app/context/core_context.h"
#include "app/context/definition.h"
#include "app/services/developer_tools.h"
#include "app/startup/loading_dialogs.h"
#include "app/startup/loading_screen_start.h"
#include "app/startup/open_dialog.h"
#include "app/startup/splash_screen.h"

namespace quintara::app {

void RegisterClasses() {
    engine::Classes::Register<CoreContextDefinition, LogReceiverConfig, VellmoraGameContext,
                              LoadingScreenContextComponent>();
    engine::Classes::Register<UpdateSignalComponent, BackgroundComponent, CameraRegister>();
    engine::Classes::Register<GameOptionsDebugger, FeatureDebugger, ErrorTester, PreparedDialogOpener>();
    engine::Classes::Register<LoadingScreenStart, SceneLoadingDialog, SceneLoadingDialogContext, GameLoadingBar,
                              SceneReloadDialog>();
    engine::Classes::Register<SplashscreenController, LogoWidget, RandomGameObjectActivator>();
    engine::Classes::Register<GameDataDefinition, SpriteAtlas, AsyncSourceSetter, GameObjectAnchor, ShaderPrewarmer>();
    engine::Classes::Register<AspectRatioScaler, PivotComponent, QuintaraButton, MoveUiPanelComponent, OverlayDialog>();
    engine::Classes::Register<TransformFollower, TransformShake, ConfigureableTransformShake, AnchorComponent,
                              ArrayAnchorComponent, RadialAnchorComponent>();
}

}
