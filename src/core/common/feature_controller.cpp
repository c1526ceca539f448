/*
 * Asks the derived class on creation whether its feature is on, and calls one of two virtual
 * hooks. An override of DisableFeature replaces the destroying or deactivating done here.
 */
#include "core/common/feature_controller.h"

#include "engine/scene_object.h"

namespace quintara::core {

void AFeatureControllerComponent::Describe(engine::Description<AFeatureControllerComponent>& d) {
    d.Base<Component>().Fields<&AFeatureControllerComponent::action>();
}

void AFeatureControllerComponent::OnCreated() { IsFeatureEnabled() ? EnableFeature() : DisableFeature(action); }

void AFeatureControllerComponent::DisableFeature(EActions requestedAction) {
    if (requestedAction == EActions::Destroy) engine::Destroy(&Object());
    if (requestedAction == EActions::Disable) Object().SetActive(false);
}

}
