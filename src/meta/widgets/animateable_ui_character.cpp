/*
 * Lets an animated field change the brightness or alpha of a hero's material without touching the
 * shared original. OnStarted makes the copy, and each later change of the fields recomputes its
 * colour and passes it to the anchor again.
 */
#include "meta/widgets/animateable_ui_character.h"

#include "core/logging/log_manager.h"

namespace quintara::meta {

void AnimateableUICharacter::Describe(engine::Description<AnimateableUICharacter>& d) {
    using D = AnimateableUICharacter;
    d.Base<Component>().Fields<&D::heroAnchor, &D::material, &D::materialParameterName, &D::materialParameterValue>();
}

void AnimateableUICharacter::OnStarted() {
    if (!material) return;
    // With any other name the hero still gets the copy, but its colour stays that of the original.
    animateMaterial = materialParameterName == "Brightness" || materialParameterName == "Alpha";
    if (!animateMaterial && !materialParameterName.empty()) {
        core::Logger<AnimateableUICharacter>().LogWarning("Material '{0}' does not have a parameter called '{1}'!",
                                                          material->name, materialParameterName);
    }
    materialInstance = std::make_shared<engine::Material>();
    materialInstance->name = material->name;
    materialInstance->blendMode = material->blendMode;
    materialInstance->color = material->color;
    UpdateMaterial();
}

void AnimateableUICharacter::OnFieldsSet() {
    // The fields can be set before OnStarted has made the copy.
    if (materialInstance) UpdateMaterial();
}

// The hero may outlive this component, and must not keep a pointer to its material.
void AnimateableUICharacter::OnDestroyed() {
    if (materialInstance && heroAnchor) heroAnchor->SetMaterial(material);
}

void AnimateableUICharacter::UpdateMaterial() {
    if (!heroAnchor) return;
    if (animateMaterial) {
        const float value = materialParameterValue;
        const bool isAlpha = materialParameterName == "Alpha";
        // Starts from the original colour each time, so that factors do not pile up: 0.5 set twice
        // still gives half, not a quarter. Brightness leaves alpha alone, and Alpha leaves the
        // colour alone.
        materialInstance->color =
            material->color * (isAlpha ? engine::Color{1, 1, 1, value} : engine::Color{value, value, value, 1});
    }
    // The lambda shares the material, because it may wait for the hero longer than this component lives.
    heroAnchor->AddModification(
        [instance = materialInstance](match::HeroView& hero) { hero.SetMaterial(instance.get()); });
}

}
