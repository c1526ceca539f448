/*
 * Switches a set of sprites and particle systems on or off together. The set comes from the data
 * or, if `fillArraysOnInit` is set, from a search below the object.
 */
#include "ui/widgets/multi_component_toggle_widget.h"

#include "engine/scene_object.h"

namespace quintara::ui {

using engine::ParticleSystem;
using engine::SpriteRenderer;

void MultiComponentToggleWidget::Describe(engine::Description<MultiComponentToggleWidget>& d) {
    using D = MultiComponentToggleWidget;
    d.Base<AWidget>().Fields<&D::spriteRenderers, &D::particleSystems, &D::fillArraysOnInit>();
}

void MultiComponentToggleWidget::InitializeWidget() {
    if (fillArraysOnInit) FetchComponents();
}

void MultiComponentToggleWidget::FetchComponents() {
    // Replaces the lists, including those from the data. Particle systems that `ToggleComponents`
    // has switched off are inactive and would not be found again, so fetch while they are shown.
    const auto sprites = Object().GetAllBelow<SpriteRenderer>(false);
    const auto particles = Object().GetAllBelow<ParticleSystem>(false);
    spriteRenderers.assign(sprites.begin(), sprites.end());
    particleSystems.assign(particles.begin(), particles.end());
}

void MultiComponentToggleWidget::ToggleComponents(bool state) {
    for (const auto& sprite : spriteRenderers) {
        if (sprite) sprite->SetEnabled(state);
    }
    for (const auto& particles : particleSystems) {
        // Deactivates the whole object, while a sprite only loses its renderer.
        if (particles) particles->Object().SetActive(state);
    }
}

}
