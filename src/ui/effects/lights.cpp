/*
 * Shows an intensity as the alpha of the graphic beside it and times a delayed flash. Until the
 * routine sets `state`, OnFrame approaches the maximum; afterwards it lets the intensity decay.
 */
#include "ui/effects/lights.h"

#include "engine/scene_object.h"
#include "engine/ui/graphic.h"

namespace quintara::ui {

void ALight::SetIntensity(float value) {
    intensity = value < 0.001f ? 0 : value;  // so that the light does not fade endlessly
    if (auto* const graphic = Object().Get<engine::Graphic>()) {
        // Only the alpha is limited; a flash of 1.25 stays opaque until the intensity falls below
        // 1.
        graphic->SetColor(graphic->GetColor().WithAlpha(engine::Clamp01(intensity)));
    }
}

void light::Describe(engine::Description<light>& d) { d.Base<Component>().Fields<&light::max_intensity>(); }

void light_delayed::Describe(engine::Description<light_delayed>& d) {
    using D = light_delayed;
    d.Base<Component>().Fields<&D::delay, &D::max_intensity, &D::reduction>();
}

engine::Routine light_delayed::Light_start() {
    SetIntensity(0);
    co_await engine::Seconds(delay);
    state = true;
    SetIntensity(1.25f * max_intensity);
}

void light_delayed::OnFrame() {
    SetIntensity(state ? intensity - intensity / reduction : intensity + (max_intensity - intensity) / (reduction * 5));
}

}
