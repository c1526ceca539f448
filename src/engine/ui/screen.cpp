/*
 * Converts positions between the world, the screen and an object's own space. A view holds a
 * matrix and its inverse, both fixed when it is made, so a change of camera or screen size calls
 * for a new one. Enabled cameras enter themselves in the screen's list, whose first entry supplies
 * the world's view.
 */
#include "engine/ui/screen.h"

#include <algorithm>

#include "engine/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/world.h"

namespace quintara::engine {

View::View(Vector3 center, const Quaternion& rotation, float pixelsPerUnit, Vector2 screenSize)
    : pixelsPerUnit(pixelsPerUnit),
      screenSize(screenSize) {
    const float unitsPerPixel = 1 / pixelsPerUnit;
    toWorld = Matrix::From(center, rotation, {unitsPerPixel, unitsPerPixel, unitsPerPixel});
    // The origin is still the center here, so half a screen is scaled and rotated before it is
    // taken off. At 2 pixels per unit and without rotation, pixel (0, 0) of 1080 x 1920 lies 270
    // units left of the center and 480 below it.
    toWorld.origin = toWorld.Point(-(screenSize / 2));
    toScreen = toWorld.Inverse();
}

Vector2 View::ToViewport(Vector3 world) const {
    const Vector2 point = ToScreen(world);
    return {point.x / screenSize.x, point.y / screenSize.y};
}

void Screen::Set(Vector2 newSize, float newDotsPerInch, const Rect& newSafeArea) {
    size = newSize;
    dotsPerInch = newDotsPerInch;
    safeArea = newSafeArea;
}

// The smaller ratio keeps the whole reference area visible: 1080 x 2400 pixels give min(1, 1.25) =
// 1.
float Screen::PixelsPerUnit() const { return std::min(size.x / reference.x, size.y / reference.y); }
View Screen::StillView() const { return {{}, {}, PixelsPerUnit(), size}; }
View Screen::WorldView() const { return cameras.empty() ? StillView() : cameras.front()->GetView(); }

void Camera::Describe(Description<Camera>& d) { d.Base<Component>().Fields<&Camera::height>(); }

void Camera::OnEnabled() { The<Screen>().cameras.push_back(this); }
void Camera::OnDisabled() { std::erase(The<Screen>().cameras, this); }

View Camera::GetView() const {
    const auto& screen = The<Screen>();
    const Transform& transform = GetTransform();
    return {transform.Position(), transform.Rotation(), screen.PixelsPerUnit() * Screen::reference.y / height,
            screen.Size()};
}

View ViewOf(const SceneObject& object) {
    Canvas* const canvas = object.GetAbove<Canvas>();
    return canvas ? canvas->Root().GetView() : The<Screen>().WorldView();
}

Vector2 ScreenToLocal(const Transform& transform, Vector2 screenPoint) {
    return static_cast<Vector2>(transform.WorldToLocal().Point(ViewOf(transform.Object()).ToWorld(screenPoint)));
}

bool ContainsScreenPoint(const Transform& transform, Vector2 screenPoint) {
    return transform.LocalRect().Contains(ScreenToLocal(transform, screenPoint));
}

}
