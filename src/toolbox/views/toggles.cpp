#include "toolbox/views/toggles.h"

#include "engine/scene_object.h"

namespace quintara::toolbox {

void AToggleComponent::Describe(engine::Description<AToggleComponent>& d) {
    d.Base<Component>()
        .Field<&AToggleComponent::isActive>("isActive")
        .Call<&AToggleComponent::Activate>("Activate")
        .Call<&AToggleComponent::Deactivate>("Deactivate")
        .Call<&AToggleComponent::Toggle>("Toggle");
}

void AToggleComponent::SetActive(bool value) {
    if (value == isActive) return;
    isActive = value;
    UpdateUI(value);
}

void ToggleImage::Describe(engine::Description<ToggleImage>& d) {
    d.Base<AToggleComponent>()
        .Field<&ToggleImage::active>("active")
        .Field<&ToggleImage::inactive>("inactive")
        .Field<&ToggleImage::image>("image");
}

void ToggleableSceneObject::Describe(engine::Description<ToggleableSceneObject>& d) {
    d.Base<AToggleComponent>()
        .Field<&ToggleableSceneObject::activeState>("activeState")
        .Field<&ToggleableSceneObject::inactiveState>("inactiveState");
}

void ToggleableSceneObject::UpdateUI(bool isActive) {
    activeState->SetActive(isActive);
    inactiveState->SetActive(!isActive);
}

}
