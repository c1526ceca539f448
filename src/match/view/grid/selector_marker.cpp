/*
 * Turns markers at a steady speed and passes one set of look values on to the objects below a
 * helper. `SelectorHelper` compares its fields with the last applied look in each frame and, after
 * a change, writes colour, texture, rotation and scale to the parts. The markers then turn by
 * themselves with the values they received.
 */
#include "match/view/grid/selector_marker.h"

#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/transform.h"
#include "engine/ui/image.h"

namespace quintara::match {

using engine::Vector3;

void SelectorBase::Describe(engine::Description<SelectorBase>& d) {
    using D = SelectorBase;
    d.Base<Component>()
        .Field<&D::rotate>("Rotate")
        .Field<&D::isProjector>("IsProjector")
        .Field<&D::rotateDegreesPerSecond>("RotateDegreesPerSecond")
        .Field<&D::baseScale>("BaseScale");
}

void SelectorBase::OnFrame() {
    if (!rotate) return;
    // Scaled by the frame time: 90 degrees per second and a frame of 0.02 seconds give 1.8
    // degrees.
    const float angle = rotateDegreesPerSecond * engine::The<engine::Clock>().DeltaTime();
    const auto turn = engine::Quaternion::FromAngles(isProjector ? Vector3{0, 0, angle} : Vector3{0, angle, 0});
    // Normalized each time, because rounding errors would otherwise add up over many frames.
    GetTransform().SetLocalRotation((GetTransform().LocalRotation() * turn).Normalized());
}

void SelectorHelper::Describe(engine::Description<SelectorHelper>& d) {
    using D = SelectorHelper;
    d.Base<Component>()
        .Field<&D::scale>("Scale")
        .Field<&D::rotate>("Rotate")
        .Field<&D::degreesPerSecond>("DegreesPerSecond")
        .Field<&D::texture>("Texture")
        .Field<&D::color>("Color");
}

void SelectorHelper::OnFrame() {
    const Look look(scale, rotate, degreesPerSecond, texture.picture, color);
    // Parts added later keep their own look until one of the compared values changes.
    if (applied == look) return;
    applied = look;
    Apply();
}

void SelectorHelper::Apply() const {
    for (auto* graphic : Object().GetAllBelow<engine::Graphic>()) {
        graphic->SetColor(color);
        if (auto* const image = dynamic_cast<engine::Image*>(graphic)) image->SetSprite(texture);
    }
    for (auto* marker : Object().GetAllBelow<SelectorBase>()) {
        marker->rotate = rotate;
        marker->rotateDegreesPerSecond = degreesPerSecond;
    }
    const auto* const second = Object().Find("Quad2");
    const auto* const marker = second ? second->Get<SelectorBase>() : nullptr;
    SetScale("Quad", Vector3{1, 1, 1} * scale);
    // With a scale of 2, a base scale of (0.5, 0.5, 1) becomes (1, 1, 2), so the proportions stay.
    SetScale("Quad2", (marker ? marker->baseScale : Vector3{1, 1, 1}) * scale);
    SetScale("Particle System", Vector3{1, 1, 1} * (3 * scale));
}

void SelectorHelper::SetScale(std::string_view part, Vector3 value) const {
    if (auto* const found = Object().Find(part)) found->GetTransform().SetLocalScale(value);
}

}
