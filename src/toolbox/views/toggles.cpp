/*
 * Redraws a two-state view only when its state changes. Activate, Deactivate and Toggle are
 * described under their names and reach UpdateUI through SetActive, which leaves the drawing to
 * the subclass.
 */
#include "toolbox/views/toggles.h"

#include "engine/scene_object.h"

namespace quintara::toolbox {

void AToggleComponent::Describe(engine::Description<AToggleComponent>& d) {
    using D = AToggleComponent;
    d.Base<Component>()
        .Fields<&D::isActive>()
        .Call<&D::Activate>("Activate")
        .Call<&D::Deactivate>("Deactivate")
        .Call<&D::Toggle>("Toggle");
}

void AToggleComponent::SetActive(bool value) {
    if (value == isActive) return;
    // Stored before UpdateUI runs, so that an override which asks IsActive() sees the new state.
    isActive = value;
    UpdateUI(value);
}

void ToggleImage::Describe(engine::Description<ToggleImage>& d) {
    using D = ToggleImage;
    d.Base<AToggleComponent>().Fields<&D::active, &D::inactive, &D::image>();
}

void ToggleableSceneObject::Describe(engine::Description<ToggleableSceneObject>& d) {
    d.Base<AToggleComponent>().Fields<&ToggleableSceneObject::activeState, &ToggleableSceneObject::inactiveState>();
}

void ToggleableSceneObject::UpdateUI(bool isActive) {
    activeState->SetActive(isActive);
    inactiveState->SetActive(!isActive);
}

}
