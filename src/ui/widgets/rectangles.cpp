/*
 * Helpers that convert rectangles and points between screen, canvas and world space, and that copy
 * or stretch layouts. They keep no state.
 */
#include "ui/widgets/rectangles.h"

#include "engine/world.h"

namespace quintara::ui {

using engine::Rect;
using engine::SceneObject;
using engine::Transform;
using engine::Vector2;
using engine::Vector3;

namespace {

// The depth is dropped.
Rect RectBetween(Vector3 low, Vector3 high) { return {low.x, low.y, high.x - low.x, high.y - low.y}; }

}

Rect GetWorldRect(const Transform& target) {
    const auto corners = target.WorldCorners();
    // Two opposite corners describe the target only if it is not rotated. A square turned by 45
    // degrees would get a width of 0.
    return RectBetween(corners[0], corners[2]);
}

void CopyProperties(const Transform& source, Transform& target, bool copySize) {
    target.SetAnchors(source.AnchorMin(), source.AnchorMax());
    target.SetPivot(source.Pivot());
    target.SetAnchoredPosition(source.AnchoredPosition());
    target.SetLocalScale(source.LocalScale());
    target.SetRotation(source.Rotation());
    if (copySize) target.SetSizeDelta(source.SizeDelta());
}

void ExpandToParent(Transform& target) {
    target.SetPivot({0.5f, 0.5f});
    target.FillParent();
}

Rect PixelToScreenRect(const engine::Camera& camera, Rect area, bool handleInverse) {
    // Moves the origin from the top to the bottom: on a screen 1000 high, an area at y = 100 with
    // a height of 200 gets y = 700.
    if (handleInverse) area.y = engine::The<engine::Screen>().Size().y - area.y - area.height;
    const engine::View view = camera.GetView();
    return RectBetween(view.ToWorld(area.Min()), view.ToWorld(area.Max()));
}

engine::Canvas* GetRootCanvas(const engine::Component& component) {
    engine::Canvas* outermost = nullptr;
    for (const SceneObject* each = &component.Object(); each; each = each->Parent()) {
        auto* const canvas = each->Get<engine::Canvas>();
        // The walk starts at the component's own object and goes up, so the last match is the
        // outermost. Disabled canvases are skipped.
        if (canvas && canvas->IsActiveAndEnabled()) outermost = canvas;
    }
    return outermost;
}

Vector2 WorldToLocalPointInRectTransform(const engine::Canvas& canvas, const engine::Camera& camera,
                                         const Transform& rectTransform, Vector3 worldPosition) {
    const Vector2 onScreen = camera.GetView().ToViewport(worldPosition);
    // Measures from the centre, as the canvas's local space must have its origin there. On a
    // canvas of 800 x 600, the viewport point (0.75, 0.5) becomes (200, 0).
    const Vector2 onCanvas = (onScreen - Vector2{0.5f, 0.5f}) * canvas.GetTransform().Size();
    return static_cast<Vector2>(
        rectTransform.WorldToLocal().Point(canvas.GetTransform().LocalToWorld().Point(onCanvas)));
}

}
