/*
 * Registers canvases, groups and masks with the stage while they exist, and fits root canvases to
 * the screen. The root's rectangle follows from the screen and the camera's view, so it is set on
 * creation, on a change of camera and by repeated calls of FillScreen.
 */
#include "engine/ui/canvas.h"

#include "engine/scene_object.h"
#include "engine/ui/stage.h"

namespace quintara::engine {

void Canvas::Describe(Description<Canvas>& d) {
    d.Base<Component>().Field<&Canvas::hasOwnSorting>("ownSorting").Fields<&Canvas::sorting, &Canvas::camera>();
}

void Canvas::OnCreated() {
    The<Stage>().Add(*this);
    if (IsRoot()) FillScreen();  // before the objects below it are created
}
void Canvas::OnDestroyed() { The<Stage>().Remove(*this); }

// The search starts at the parent, so that the canvas does not find itself.
bool Canvas::IsRoot() const { return !Object().Parent() || !Object().Parent()->GetAbove<Canvas>(); }

Canvas& Canvas::Root() {
    Canvas* root = this;
    // Jumps from canvas to canvas until none is above; a root returns itself.
    while (const SceneObject* parent = root->Object().Parent()) {
        Canvas* const above = parent->GetAbove<Canvas>();
        if (!above) break;
        root = above;
    }
    return *root;
}

void Canvas::SetCamera(Camera* value) {
    camera = value;
    if (IsRoot()) FillScreen();
}

View Canvas::GetView() const { return camera ? camera->GetView() : The<Screen>().StillView(); }

void Canvas::FillScreen() {
    const auto& screen = The<Screen>();
    const View view = GetView();
    // World units per canvas unit. With 2 screen pixels per canvas unit and 100 per world unit it
    // is 0.02.
    const float scale = screen.PixelsPerUnit() / view.PixelsPerUnit();
    Transform& transform = GetTransform();
    const Vector2 size = screen.Size() / screen.PixelsPerUnit();
    const Vector3 position = view.ToWorld(screen.Size() / 2), lossyScale{scale, scale, 1};
    const Quaternion rotation = camera ? camera->GetTransform().Rotation() : Quaternion();
    // This runs in each frame, so nothing is written while the place is already right.
    if (transform.Size() == size && transform.Position() == position && transform.Rotation() == rotation &&
        transform.LossyScale() == lossyScale) {
        return;
    }
    // The position computed above is the middle of the screen, so the pivot has to be the middle
    // of the rectangle.
    transform.SetPivot({0.5f, 0.5f});
    transform.SetSize(size);
    transform.SetWorldPlace(position, rotation, lossyScale);
}

void CanvasGroup::Describe(Description<CanvasGroup>& d) {
    using D = CanvasGroup;
    d.Base<Component>().Fields<&D::alpha>().Field<&D::isInteractable>("interactable").Fields<&D::blocksTouches>();
}

void CanvasGroup::OnCreated() { The<Stage>().Add(*this); }
void CanvasGroup::OnDestroyed() { The<Stage>().Remove(*this); }

// One enabled group that is not interactable is enough to block the object. Disabled groups are
// passed over.
bool IsInteractable(const SceneObject& object) {
    for (const SceneObject* each = &object; each; each = each->Parent()) {
        const auto* const group = each->Get<CanvasGroup>();
        if (group && group->IsEnabled() && !group->IsInteractable()) return false;
    }
    return true;
}

void Mask::Describe(Description<Mask>& d) { d.Base<Component>().Fields<&Mask::cornerRadius>(); }
void Mask::OnCreated() { The<Stage>().Add(*this); }
void Mask::OnDestroyed() { The<Stage>().Remove(*this); }

}
