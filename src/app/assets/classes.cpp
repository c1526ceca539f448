/*
 * Registers the asset, view and transform classes with the engine, all in one function. A class
 * added to the included headers is not registered by it until it is listed in one of these calls.
 */
#include "app/classes.h"

#include "app/assets/async_views.h"
#include "app/assets/shader_prewarmer.h"
#include "app/assets/sprite_atlas_service.h"
#include "app/assets/transform_views.h"
#include "app/assets/view_components.h"

namespace quintara::app {

void RegisterAssetClasses() {
    engine::Classes::Register<SpriteAtlas, AsyncSourceSetter, GameObjectAnchor, ShaderPrewarmer>();
    engine::Classes::Register<AspectRatioScaler, PivotComponent, QuintaraButton, MoveUiPanelComponent, OverlayDialog>();
    engine::Classes::Register<TransformFollower, TransformShake, ConfigureableTransformShake, AnchorComponent,
                              ArrayAnchorComponent, RadialAnchorComponent>();
}

}
