/*
 * Keeps the look of a control in step with its state. Pointer hooks, enabling and SetInteractable
 * change flags and call UpdateLook, which chooses a look and starts a tween towards it. Each step
 * of the tween goes through Show, which stores the blended color and scale and marks the graphics
 * dirty. ModifyMesh later puts that color, and the sprite of the look, into the mesh.
 */
#include "engine/ui/input/button.h"

#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace quintara::engine {

void ControlLook::Describe(Description<ControlLook>& d) {
    using D = ControlLook;
    d.Fields<&D::color, &D::sprite, &D::scale>();
}

void Selectable::Describe(Description<Selectable>& d) {
    using D = Selectable;
    d.Base<Component>().Field<&D::isInteractable>("interactable").Fields<&D::pressed, &D::disabled, &D::fadeTime>();
}

bool Selectable::IsInteractable() const {
    return isInteractable && IsActiveAndEnabled() && engine::IsInteractable(Object());
}

void Selectable::SetInteractable(bool value) {
    isInteractable = value;
    if (IsActiveAndEnabled()) UpdateLook(fadeTime);
}

void Selectable::OnPointerDown(const Pointer&) {
    // Decided once for the whole press: a control that becomes interactable under a resting finger
    // does not become pressed.
    isDown = IsInteractable();
    UpdateLook(fadeTime);
}

void Selectable::OnPointerUp(const Pointer&) {
    isDown = false;
    UpdateLook(fadeTime);
}

void Selectable::OnPointerEnter(const Pointer&) {
    isInside = true;
    UpdateLook(fadeTime);
}

void Selectable::OnPointerExit(const Pointer&) {
    isInside = false;
    UpdateLook(fadeTime);
}

void Selectable::OnEnabled() { UpdateLook(0); }

void Selectable::OnDisabled() {
    isDown = false;
    UpdateLook(0);
}

// Shows the normal look first, so that the copy does not look pressed.
void Selectable::OnBeforeCopied() {
    motion.Kill();
    Show(color, 1);
}

void Selectable::UpdateLook(float duration) {
    const ControlLook* const next = !isInteractable ? &disabled : IsPressed() ? &pressed : nullptr;
    // An instant change still goes through while a fade to the same look is running, to cut it
    // short.
    if (next == look && (duration > 0 || !motion.IsPlaying())) return;
    look = next;
    const Color from = color, to = look ? look->color : Color();
    const float scaleFrom = scale, scaleTo = look ? look->scale : 1;
    // Starts from what is shown now, so an interrupted fade does not jump. The last step passes
    // scaleTo itself, because Show compares the scale with exactly 1.
    motion.Start(
        0.0f, 1.0f, duration,
        Bind(this, [=, this](float t) { Show(Lerp(from, to, t), t < 1 ? Lerp(scaleFrom, scaleTo, t) : scaleTo); }),
        {.isUnscaled = true});
}

void Selectable::Show(Color newColor, float newScale) {
    color = newColor;
    for (Graphic* graphic : Object().GetAll<Graphic>()) graphic->SetDirty();
    if (newScale == scale) return;
    // Only at scale 1 does the transform hold the full size. With a full scale of 2, a press shows
    // 1.9, and the release restores 2 without rounding.
    if (scale == 1) fullScale = GetTransform().LocalScale();
    scale = newScale;
    GetTransform().SetLocalScale(scale == 1 ? fullScale
                                            : Vector3{fullScale.x * scale, fullScale.y * scale, fullScale.z});
}

void Selectable::ModifyMesh(Mesh& mesh) {
    if (look && look->sprite.picture) {
        mesh.runs.clear();
        mesh.Clear();
        AddSprite(mesh, look->sprite, GetTransform().LocalRect(), Object().Get<Graphic>()->GetColor());
    }
    if (color == Color()) return;
    for (Vertex& vertex : mesh.vertices) vertex.color = vertex.color * color;
}

void Button::Describe(Description<Button>& d) { d.Base<Selectable>().Field<&Button::OnClick>("onClick"); }

void Button::OnPointerClick(const Pointer&) {
    if (IsInteractable()) OnClick();
}

}
