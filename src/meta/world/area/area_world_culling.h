#pragma once

#include <functional>

#include "meta/world/area/area_world.h"

namespace quintara::meta {

// Shows the maps and slices that lie in or near the viewport, and hides all others. It keeps nothing between calls.
class AreaWorldCulling {
public:
    enum class ECullingMode { Cull, ForcedShow, ForcedHide };

    AreaWorldCulling(AreaWorld& world, engine::Transform& viewport) : world(&world), viewport(&viewport) {}

    void Cull() const { Cull(GetWorldRect(*viewport)); }
    void Cull(const engine::Rect& cullingRect) const;

    static engine::Rect GetWorldRect(const engine::Transform& transform);
    static engine::Rect GetPreloadRect(const engine::Rect& cullingRect, float preloadSize);

    float preloadSize = 0;  // how much wider and higher than the view the part is that stays loaded
    std::function<ECullingMode(const player::AreaDefinition&)> areaCullPredicate;  // none: all by their rectangles

private:
    engine::Ref<AreaWorld> world;
    engine::Ref<engine::Transform> viewport;
};

}
