#include "meta/profile/popup_placement.h"

#include <algorithm>

#include "engine/scene_object.h"
#include "engine/ui/layout/layout.h"
#include "engine/world.h"
#include "ui/safearea/screen_safe_area.h"

namespace quintara::meta {

// Clamps `value` to the range; if the range is empty, returns its middle.
static float FitBetween(float value, float low, float high) {
    return low <= high ? std::clamp(value, low, high) : (low + high) / 2;
}

void PlacePanelAt(engine::Transform& panel, engine::Vector2 point) {
    constexpr float sideMargin = 70, topMargin = 88, bottomMargin = 32;
    panel.SetPosition({point.x, point.y, 0});
    engine::RebuildNow(panel.Object());

    const auto& device = engine::The<ui::ScreenSafeArea>();
    const engine::Rect screen = panel.Object().Parent()->GetTransform().LocalRect();
    // Two scales, because the window may have had another shape when the safe area was measured.
    const float scaleX = screen.width / device.ScreenSize().x, scaleY = screen.height / device.ScreenSize().y;
    const engine::Rect& safe = device.SafeArea();
    const float left = screen.x + safe.x * scaleX, bottom = screen.y + safe.y * scaleY;
    const float right = left + safe.width * scaleX, top = bottom + safe.height * scaleY;

    const engine::Rect own = panel.LocalRect();
    const engine::Vector3 wanted = panel.LocalPosition();
    panel.SetLocalPosition({FitBetween(wanted.x, left + sideMargin - own.x, right - sideMargin - own.x - own.width),
                            FitBetween(wanted.y, bottom + bottomMargin - own.y, top - topMargin - own.y - own.height),
                            0});
}

}
