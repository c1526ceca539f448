/*
 * Holds small visual effects that mostly work on other components of their own object, such as its
 * particles, graphic, mesh, figure or label. Some run from frame to frame or in a routine, others
 * act once at the start, when an animator state is entered, or when their fields are set. Many
 * look up the component they change and do nothing if it is absent. The canvas observers compare
 * visibility with the last frame and act only on a change.
 */
#include "ui/effects/effect_scripts.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/random.h"
#include "engine/scenes.h"
#include "engine/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/world_graphics.h"
#include "ui/effects/vertex_helper_utility.h"

namespace quintara::ui {

using engine::Color;
using engine::The;
using engine::Vector2;
using engine::Vector3;

void TMP_MaterialColor::Describe(engine::Description<TMP_MaterialColor>& d) {
    d.Fields<&TMP_MaterialColor::textMaterial, &TMP_MaterialColor::textColor>();
}

void ImplodingEmitter::Describe(engine::Description<ImplodingEmitter>& d) {
    using D = ImplodingEmitter;
    d.Base<Component>()
        .Fields<&D::targetPos, &D::targetName, &D::waitTime, &D::randomTimeWaitMin, &D::randomTimeWaitMax,
                &D::timeMultiplicator, &D::randomTimeMin, &D::randomTimeMax>();
}

void ImplodingEmitter::OnStarted() { StartRoutine(Implode()); }

engine::Routine ImplodingEmitter::Implode() {
    co_await engine::NextFrame();
    const engine::Ref<engine::ParticleSystem> system = Object().Get<engine::ParticleSystem>();
    if (!targetName.empty()) {
        for (auto* const each : The<engine::SceneSystem>().FindAllActive<engine::Transform>()) {
            // There is no break, so the last object with this name wins. If none matches, the
            // targetPos set before is kept.
            if (each->Object().name == targetName) targetPos = each;
        }
    }
    if (!system->IsPlaying()) system->Play();
    auto& random = The<engine::Random>();
    co_await engine::Seconds(waitTime + random.Float(randomTimeWaitMin, randomTimeWaitMax));
    // No new particles from here on; the loop below only pulls in those that are left.
    system->SetEmissionRate(0);
    // Runs until the frame times add up to 1. The target is read anew in each frame, so it may
    // move meanwhile.
    for (float t = 0; t < 1; t += The<engine::Clock>().DeltaTime()) {
        const Vector3 place = targetPos->Position();
        // Particles of a local system are stored in its own space, so the target has to be
        // converted to the same space.
        const Vector3 target = system->IsLocal() ? system->GetTransform().WorldToLocal().Point(place) : place;
        for (engine::Particle& particle : system->Particles()) {
            // The share of the remaining way covered in this frame, drawn for each particle so
            // that they do not move in step. With t 0.5, a multiplicator of 0.2 and a random value
            // of 1, it is 0.1.
            const float pull = t * timeMultiplicator * random.Float(randomTimeMin, randomTimeMax);
            particle.position = Lerp(particle.position, target, pull);
        }
        co_await engine::NextFrame();
    }
    system->Clear();
}

void FlipbookAnimator::Describe(engine::Description<FlipbookAnimator>& d) {
    using D = FlipbookAnimator;
    d.Base<Component>().Field<&D::uvTieX>("_uvTieX").Field<&D::uvTieY>("_uvTieY").Field<&D::fps>("_fps");
}

void FlipbookAnimator::OnStarted() {
    if (!Object().Get<engine::Graphic>()) SetEnabled(false);
}

void FlipbookAnimator::OnFrame() {
    const auto passed = static_cast<std::int64_t>(The<engine::Clock>().GameTime() * fps);
    // At 2.5 s and 10 fps, 25 frames have passed; with 4 x 4 cells that is cell 25 % 16 = 9. The
    // max avoids a division by zero.
    const int index = static_cast<int>(passed % std::max(uvTieX * uvTieY, 1));
    if (index == lastIndex) return;
    lastIndex = index;
    // Requested only when the cell changes, because ChangeMesh has to run again for the new one.
    SetVerticesDirty();
}

void FlipbookAnimator::ChangeMesh(engine::Mesh& mesh, const engine::Rect&) {
    const int index = std::max(lastIndex, 0), columns = std::max(uvTieX, 1);
    const Vector2 size{1 / static_cast<float>(columns), 1 / static_cast<float>(std::max(uvTieY, 1))};
    // Cells count from the top left, while v grows upwards. Cell 9 of 4 x 4 is in column 1 and row
    // 2, so its offset is 0.25 and 1 - 0.25 * 3 = 0.25.
    const Vector2 offset{size.x * static_cast<float>(index % columns),
                         1 - size.y * static_cast<float>(index / columns + 1)};
    for (engine::Vertex& vertex : mesh.vertices) vertex.uv = offset + vertex.uv * size;
}

void ALight::SetIntensity(float value) {
    intensity = value < 0.001f ? 0 : value;  // so that it comes to rest
    if (auto* const graphic = Object().Get<engine::Graphic>()) {
        // Only the alpha is clamped. The stored intensity may exceed 1, so a flash above 1 stays
        // opaque until it has faded below 1.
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
    // Before the flash, the intensity creeps towards max_intensity; afterwards it loses a fixed
    // share per frame. With max_intensity 1 and reduction 10, the first step up is 0.02, and the
    // flash falls from 1.25 to 1.125 and then to 1.0125.
    SetIntensity(state ? intensity - intensity / reduction : intensity + (max_intensity - intensity) / (reduction * 5));
}

void LineBetweenAnchors::Describe(engine::Description<LineBetweenAnchors>& d) {
    using D = LineBetweenAnchors;
    d.Base<Component>().Fields<&D::pos1, &D::pos2, &D::lineRenderer>();
}

void LineBetweenAnchors::OnFrame() {
    std::vector<Vector3> points{pos1->Position(), pos2->Position()};
    // The comparison spares the renderer an update while both anchors rest.
    if (points != lineRenderer->Points()) lineRenderer->SetPoints(std::move(points));
}

void DestroyMe::Describe(engine::Description<DestroyMe>& d) { d.Base<Component>().Fields<&DestroyMe::LifeTime>(); }

void LiveDisabler::Describe(engine::Description<LiveDisabler>& d) {
    d.Base<Component>().Fields<&LiveDisabler::objectToDisable>();
}

void RandomMovement::OnStarted() {
    GetTransform().SetRotation(engine::Quaternion::FromAngles({0, The<engine::Random>().Float(0, 360)}));
}

void RandomMovement::OnFrame() {
    // The direction follows from the turn around the y axis chosen in OnStarted; each frame moves
    // the object by a tenth of a unit.
    const Vector3 forward = GetTransform().Rotation() * Vector3{0, 0, 1};
    GetTransform().SetPosition(GetTransform().Position() + forward / 10);
}

void RandomColor::OnStarted() {
    auto* const filter = Object().Get<engine::MeshFilter>();
    if (!filter || !filter->GetMesh()) return;
    auto colored = std::make_shared<engine::SharedMesh>(*filter->GetMesh());  // others may show the same one
    for (engine::Vertex& vertex : colored->mesh.vertices) {
        // The color depends on the height, not on chance: red at y = 0, green at y = 1 and an even
        // mix at 0.5.
        vertex.color = Lerp(Color{1, 0, 0}, Color{0, 1, 0}, vertex.position.y);
    }
    filter->SetMesh(std::move(colored));
}

void SpineAnimationScript::Describe(engine::Description<SpineAnimationScript>& d) {
    using D = SpineAnimationScript;
    d.Base<StateBehaviour>().Fields<&D::animationName, &D::speed, &D::isLooping>();
}

void SpineAnimationScript::OnStateEntered(engine::Animator& animator, const engine::AnimatorState&, int) const {
    if (auto* const figure = animator.Object().Get<engine::Figure>()) figure->Play(animationName, isLooping, 0, speed);
}

bool CanvasObserver::IsVisible() const {
    // Starts opaque and is multiplied by each enabled group up to the root; a disabled group has
    // no effect, but a disabled canvas hides everything below it.
    float alpha = 1;
    for (const engine::SceneObject* each = &Object(); each; each = each->Parent()) {
        const auto* const canvas = each->Get<engine::Canvas>();
        const auto* const group = each->Get<engine::CanvasGroup>();
        if (canvas && !canvas->IsEnabled()) return false;
        if (group && group->IsEnabled()) alpha *= group->Alpha();
        if (alpha <= 0.00001f) return false;
    }
    return true;
}

void CanvasObserver::OnLateFrame() {
    const bool isVisible = IsVisible();
    if (isVisible == wasVisible) return;
    wasVisible = isVisible;
    Apply(isVisible);
}

void UIParticlesController::Describe(engine::Description<UIParticlesController>& d) {
    d.Base<Component>().Fields<&UIParticlesController::pause>();
}

void UIParticlesController::Apply(bool isVisible) {
    auto* const system = Object().Get<engine::ParticleSystem>();
    // With pause off, the particles are left as they are, whether visible or not.
    if (pause && system) isVisible ? system->Play() : system->Pause();
}

void SkeletonGraphicController::Apply(bool isVisible) {
    if (auto* const figure = Object().Get<engine::Figure>()) figure->SetEnabled(isVisible);
}

void TextColorLerpAnimator::Describe(engine::Description<TextColorLerpAnimator>& d) {
    using D = TextColorLerpAnimator;
    d.Base<Component>().Fields<&D::lerpProgress, &D::startColor, &D::endColor>();
}

void TextColorLerpAnimator::OnFieldsSet() {
    // Computed from the fields each time they are set, so changing lerpProgress is enough to
    // recolor the label. At 0.25 it is a quarter of the way from startColor to endColor.
    if (auto* const label = Object().Get<engine::Label>()) label->SetColor(Lerp(startColor, endColor, lerpProgress));
}

void TextMaterialAnimator::Describe(engine::Description<TextMaterialAnimator>& d) {
    d.Base<Component>().Fields<&TextMaterialAnimator::material, &TextMaterialAnimator::color>();
}

void TextMaterialAnimator::OnFieldsSet() {
    auto* const label = Object().Get<engine::Label>();
    if (!label) return;
    // Without a material, the label keeps its own and only the color changes.
    if (material) label->SetMaterial(material);
    label->SetColor(color);
}

}
