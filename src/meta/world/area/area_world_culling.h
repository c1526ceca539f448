#pragma once

#include <functional>

#include "meta/world/area/area_world.h"

namespace quintara::meta {

// Shows the maps and slices that lie in or near the viewport, and hides all others.
class AreaWorldCulling {
public:
    enum class ECullingMode { Cull, ForcedShow, ForcedHide };

    AreaWorldCulling(AreaWorld& world, engine::Transform& viewport) : world(&world), viewport(&viewport) {}

    void Cull() const { Cull(GetWorldRect(*viewport)); }
    void Cull(const engine::Rect& cullingRect) const;

    static engine::Rect GetWorldRect(const engine::Transform& transform);
    static engine::Rect GetPreloadRect(const engine::Rect& cullingRect, float preloadSize);

    float preloadSize = 0;  // added to the viewport's width and height
    std::function<ECullingMode(const player::AreaDefinition&)> areaCullPredicate;  // null: culls every area

private:
    engine::Ref<AreaWorld> world;
    engine::Ref<engine::Transform> viewport;
};

}
