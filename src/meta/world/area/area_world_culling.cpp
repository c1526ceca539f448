/*
 * Turns a view rectangle into visibility for maps and their slices. The rectangle is first
 * enlarged so that parts are loaded shortly before they scroll in. Each map is then hidden, shown
 * whole, or handed on to a second pass over its slices. Both passes rely on their parts being
 * sorted by height, because they stop measuring after the visible stretch.
 */
#include "meta/world/area/area_world_culling.h"

#include "core/logging/runtime_assertions.h"

namespace quintara::meta {

namespace {

// Finds the visible parts among parts sorted by height. After the last visible one it computes no more rectangles.
class VisibleRun {
public:
    explicit VisibleRun(const engine::Rect& view) : view(view) {}

    // For a view from 10 to 20 and parts at 0-8, 8-16, 16-24 and 24-32 the answers are no, yes,
    // yes, no. The fourth part ends the run, so a fifth is refused without being measured. Parts
    // out of order could be missed.
    template<class T> bool Includes(const T& next) {
        if (hasEnded) return false;
        const bool isVisible = next.GetRect().Overlaps(view);
        hasEnded = hasBegun && !isVisible;
        hasBegun |= isVisible;
        return isVisible;
    }

private:
    engine::Rect view;
    bool hasBegun = false, hasEnded = false;
};

void ShowWholeMap(AreaMap& map, bool isVisible) {
    map.SetVisible(isVisible, true);
    for (const auto& slice : map.Slices()) slice->SetVisible(isVisible);  // the map may have skipped them as unchanged
}

}

void AreaWorldCulling::Cull(const engine::Rect& cullingRect) const {
    const engine::Rect preload = GetPreloadRect(cullingRect, preloadSize);
    VisibleRun maps(preload);
    for (const auto& map : world->Maps()) {
        if (!core::RuntimeAssertions::IsTrue(map != nullptr, "Area map is null!")) continue;
        const ECullingMode mode = areaCullPredicate ? areaCullPredicate(map->Area()) : ECullingMode::Cull;
        // Maps with a forced mode do not enter the run, so they can neither begin nor end it for
        // the maps that are culled.
        const bool isVisible = mode == ECullingMode::Cull ? maps.Includes(*map) : mode == ECullingMode::ForcedShow;
        if (!isVisible || mode != ECullingMode::Cull || !map->CullSlices()) {
            ShowWholeMap(*map, isVisible);
            continue;
        }
        // The map leaves its slices alone here, since the loop below decides about each of them.
        map->SetVisible(true, false);
        VisibleRun slices(preload);
        for (const auto& slice : map->Slices()) slice->SetVisible(slices.Includes(*slice));
    }
}

engine::Rect AreaWorldCulling::GetWorldRect(const engine::Transform& transform) {
    // Corners 0 and 2 lie diagonally opposite each other, so their difference is the width and
    // height.
    const auto corners = transform.WorldCorners();
    return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

// Half of the size goes to each side: with a preload size of 4, the rectangle (0, 0, 10, 20)
// becomes (-2, -2, 14, 24).
engine::Rect AreaWorldCulling::GetPreloadRect(const engine::Rect& cullingRect, float preloadSize) {
    return {cullingRect.x - preloadSize / 2, cullingRect.y - preloadSize / 2, cullingRect.width + preloadSize,
            cullingRect.height + preloadSize};
}

}
