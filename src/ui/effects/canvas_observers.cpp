/*
 * Checks after each frame whether the canvases and groups above an object let it be seen, and
 * passes changes on to Apply. The subclasses then pause and resume particles or disable and enable
 * a figure.
 */
#include "ui/effects/canvas_observers.h"

#include "engine/animation/figure.h"
#include "engine/particles/particle_system.h"
#include "engine/scene_object.h"
#include "engine/ui/canvas.h"

namespace quintara::ui {

bool CanvasObserver::IsVisible() const {
    float alpha = 1;
    for (const engine::SceneObject* each = &Object(); each; each = each->Parent()) {
        const auto* const canvas = each->Get<engine::Canvas>();
        const auto* const group = each->Get<engine::CanvasGroup>();
        if (canvas && !canvas->IsEnabled()) return false;
        // Alphas multiply along the parents: two groups at 0.001 give 0.000001, which counts as
        // hidden although neither group does alone.
        if (group && group->IsEnabled()) alpha *= group->Alpha();
        if (alpha <= 0.00001f) return false;
    }
    return true;
}

void CanvasObserver::OnLateFrame() {
    const bool isVisible = IsVisible();
    // Since wasVisible starts as true, an object that is visible from the start gets no call of
    // Apply until it has been hidden.
    if (isVisible == wasVisible) return;
    wasVisible = isVisible;
    Apply(isVisible);
}

void UIParticlesController::Describe(engine::Description<UIParticlesController>& d) {
    d.Base<Component>().Fields<&UIParticlesController::pause>();
}

void UIParticlesController::Apply(bool isVisible) {
    auto* const system = Object().Get<engine::ParticleSystem>();
    if (pause && system) isVisible ? system->Play() : system->Pause();
}

void SkeletonGraphicController::Apply(bool isVisible) {
    if (auto* const figure = Object().Get<engine::Figure>()) figure->SetEnabled(isVisible);
}

}
