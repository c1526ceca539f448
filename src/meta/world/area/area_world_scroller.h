#pragma once

#include "meta/world/area/area_world.h"
#include "ui/widgets/scrolling.h"

namespace quintara::meta {

// Moves the view over the world.
class AreaWorldScroller {
public:
    AreaWorldScroller(ui::ScrollRectScroller& scroller, AreaWorld& world) : scroller(&scroller), world(&world) {}

    void SetScrollable(bool isScrollable) { scroller->SetScrollable(isScrollable, false); }
    // Lets the player scroll up to the end of this area, where the next one lies veiled.
    void UpdateScrollArea(int areaId);

    // These bring something to the middle of the view. For an id that the world lacks nothing happens, and the
    // finished callback is not called.
    void ScrollToWorldPosition(engine::Vector3 worldPosition, const ui::ScrollParams& params);
    void ScrollToStage(int stageId, const ui::ScrollParams& params);
    void ScrollToSlot(int slotId, const ui::ScrollParams& params);
    void ScrollToBoss(int areaId, const ui::ScrollParams& params);
    void StopScrolling() { scroller->StopScrolling(); }

    engine::Vector2 GetPositionInUISpace(const engine::Transform& target) const;

private:
    AreaWorld* World();  // null when there is none in any scene
    void ScrollToMarker(const engine::Component* marker, const ui::ScrollParams& params);

    engine::Ref<ui::ScrollRectScroller> scroller;
    engine::Ref<AreaWorld> world;
};

}
