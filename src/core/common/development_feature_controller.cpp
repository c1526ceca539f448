/*
 * Describes the action as a field to the engine and applies it to the component's own object in
 * OnCreated, with Destroy as the preset.
 */
#include "core/common/development_feature_controller.h"

#include "core/messaging/registry.h"
#include "engine/scene_object.h"

namespace quintara::core {

void DevelopmentFeatureController::Describe(engine::Description<DevelopmentFeatureController>& d) {
    d.Base<Component>().Fields<&DevelopmentFeatureController::action>();
}

void DevelopmentFeatureController::OnCreated() {
    if (action == EActions::Destroy) engine::Destroy(&Object());
    if (action == EActions::Disable) Object().SetActive(false);
}

}
