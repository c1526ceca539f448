/*
 * Makes two classes known to the engine's class registry in one call.
 */
#include "core/classes.h"

#include "core/common/feature_controller.h"
#include "core/messaging/scene_context.h"
#include "engine/description.h"

namespace quintara::core {

void RegisterClasses() { engine::Classes::Register<DevelopmentFeatureController, GameContextDefinition>(); }

}
