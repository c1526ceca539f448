/*
 * Turns the safe area that the engine reports into notch bands, and into rectangles and anchors
 * for layouts. UpdateSafeArea() reads the screen, derives the bands and stores both in `current`,
 * while the SafeAreaOverride constructor works out the notch heights. The layout methods scale by
 * `screenSize`, which is set by UpdateSafeArea() alone; UseOverride() leaves it as it was.
 */
#include "ui/safearea/screen_safe_area.h"

#include <algorithm>
#include <cmath>

#include "core/logging/log_manager.h"
#include "engine/transform.h"
#include "engine/ui/screen.h"
#include "engine/world.h"

namespace quintara::ui {

using engine::Edges;
using engine::Rect;
using engine::Vector2;

namespace {

std::string ToText(const Rect& rect) {
    return engine::Format("(x:{0}, y:{1}, width:{2}, height:{3})", rect.x, rect.y, rect.width, rect.height);
}

// On a screen 2436 high, a safe area from y 102 to 2304 gives a top band 132 high and a bottom
// band 102 high. If neither has a height, the list still holds the bottom band with height 0, so
// HasNotch() without an edge is true.
std::vector<Rect> GetNotches(const Rect& safeArea, Vector2 screen) {
    const Rect top{0, screen.y, screen.x, screen.y - safeArea.Max().y}, bottom{0, 0, screen.x, safeArea.y};
    if (top.height > 0 && bottom.height > 0) return {top, bottom};
    return {top.height > 0 ? top : bottom};
}

}

SafeAreaOverride::SafeAreaOverride(std::string name, const Rect& safeArea, EScreenEdge ignoredEdges,
                                   std::vector<Rect> notches)
    : name(std::move(name)),
      safeArea(safeArea),
      notches(std::move(notches)),
      ignoredEdges(ignoredEdges) {
    for (const Rect& notch : this->notches) {
        // A band that starts above the middle of the safe area counts as top, so the order of the
        // bands does not matter. The highest band on each side wins, and the cast drops fractions
        // of a pixel.
        int& height = notch.y > safeArea.Center().y ? notchHeightTop : notchHeightBottom;
        height = std::max(height, static_cast<int>(notch.height));
    }
}

bool SafeAreaOverride::HasNotch(EScreenEdge edge) const {
    return (edge == EScreenEdge::Top && notchHeightTop > 0) || (edge == EScreenEdge::Bottom && notchHeightBottom > 0);
}

std::string SafeAreaOverride::ToString() const {
    return engine::Format("-- {0} --\nSafeArea={1}\nNotchTop={2}\nNotchBottom={3}", name, ToText(safeArea),
                          notchHeightTop, notchHeightBottom);
}

bool ScreenSafeArea::HasSafeArea() const {
    const Rect& safe = SafeArea();
    return safe.x > 0 || safe.y > 0 || safe.width < screenSize.x || safe.height < screenSize.y;
}

void ScreenSafeArea::UpdateSafeArea() {
    const auto& screen = engine::The<engine::Screen>();
    const Rect& safe = screen.SafeArea();
    screenSize = screen.Size();
    const bool isWhole = safe.width >= screenSize.x && safe.height >= screenSize.y;
    // Replaces an override set by UseOverride() as well. A whole screen gets an empty list, which
    // makes HasNotch() false and so switches on `notchlessPadding`.
    current = {"Screen", safe, {}, isWhole ? std::vector<Rect>() : GetNotches(safe, screenSize)};
    core::Logger<ScreenSafeArea>().LogDebug("{0}\n{1}\nScreen={2}x{3}",
                                            isWhole ? "Using default override:" : "Specific Override found:",
                                            current.ToString(), screenSize.x, screenSize.y);
}

Rect ScreenSafeArea::GetSafeAreaMinimum(const Rect& safeArea, const Edges& minimumOffset, const Edges& notchlessPadding,
                                        Vector2 referenceScreenSize) const {
    const Vector2 scale{screenSize.x / referenceScreenSize.x, screenSize.y / referenceScreenSize.y};
    // Margins are scaled to this screen and rounded to whole pixels: 30 units on a reference width
    // of 1125 become 20 on a width of 750.
    const auto margin = [&](int Edges::*side, float by) {
        const float padding = HasNotch() ? 0 : std::nearbyint(static_cast<float>(notchlessPadding.*side) * by);
        return std::nearbyint(static_cast<float>(minimumOffset.*side) * by) + padding;
    };
    // The margin and the inset of the safe area are not added; the larger one counts. With a
    // margin of 20, an inset of 68 stays 68 and an inset of 0 becomes 20.
    const float left = std::max(safeArea.x, margin(&Edges::left, scale.x));
    const float bottom = std::max(safeArea.y, margin(&Edges::bottom, scale.y));
    const float right = std::min(safeArea.Max().x, screenSize.x - margin(&Edges::right, scale.x));
    const float top = std::min(safeArea.Max().y, screenSize.y - margin(&Edges::top, scale.y));
    // Margins that overlap give a size of 0 instead of a negative one.
    return {left, bottom, std::max(right - left, 0.0f), std::max(top - bottom, 0.0f)};
}

void ScreenSafeArea::SetAnchorsToSafeArea(engine::Transform& element, const Rect& safeArea) const {
    const Vector2 low = safeArea.Min(), high = safeArea.Max();
    // Without a size delta the element is exactly as large as the area between its anchors, which
    // are fractions of the parent: y 609 of 2436 becomes 0.25.
    element.SetSizeDelta({0, 0});
    element.SetAnchors({low.x / screenSize.x, low.y / screenSize.y}, {high.x / screenSize.x, high.y / screenSize.y});
}

}
