#pragma once

#include "meta/world/area/area_world.h"
#include "ui/widgets/scrolling.h"

namespace quintara::meta {

// Moves the view over the world.
class AreaWorldScroller {
public:
    AreaWorldScroller(ui::ScrollRectScroller& scroller, AreaWorld& world) : scroller(&scroller), world(&world) {}

    void SetScrollable(bool isScrollable) { scroller->SetScrollable(isScrollable, false); }
    // Lets the player scroll up to the end of this area, and veils the next one.
    void UpdateScrollArea(int areaId);

    // These scroll a position to the middle of the view. For an unknown id they do nothing, and don't call the finished
    // callback.
    void ScrollToWorldPosition(engine::Vector3 worldPosition, const ui::ScrollParams& params);
    void ScrollToStage(int stageId, const ui::ScrollParams& params);
    void ScrollToSlot(int slotId, const ui::ScrollParams& params);
    void ScrollToBoss(int areaId, const ui::ScrollParams& params);
    void StopScrolling() { scroller->StopScrolling(); }

    engine::Vector2 GetPositionInUISpace(const engine::Transform& target) const;

private:
    AreaWorld* World();  // null if no scene has a world
    void ScrollToMarker(const engine::Component* marker, const ui::ScrollParams& params, float above = 0);

    engine::Ref<ui::ScrollRectScroller> scroller;
    engine::Ref<AreaWorld> world;
};

}
