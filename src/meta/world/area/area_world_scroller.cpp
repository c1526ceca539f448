#include "meta/world/area/area_world_scroller.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "engine/scenes.h"

namespace quintara::meta {

AreaWorld* AreaWorldScroller::World() {
    if (world) return world.Get();
    world = engine::The<engine::SceneSystem>().FindActive<AreaWorld>();
    if (world)
        core::Logger<AreaWorldScroller>().LogWarning("World was NULL but was recovered.");
    else
        core::Logger<AreaWorldScroller>().LogError("World is null!");
    return world.Get();
}

void AreaWorldScroller::UpdateScrollArea(int areaId) {
    const AreaMap* const map = World() ? world->GetMap(areaId) : nullptr;
    if (!map || !map->ScrollMaximum()) return;
    const float bottom = GetPositionInUISpace(world->GetTransform()).y;
    const float top = GetPositionInUISpace(*map->ScrollMaximum()).y;
    scroller->ScrollRect().Content().SetHeight(std::abs(top - bottom));
    world->VeilAreaAfter(areaId);
}

void AreaWorldScroller::ScrollToWorldPosition(engine::Vector3 worldPosition, const ui::ScrollParams& params) {
    scroller->ScrollTo(scroller->WorldToNormalized(worldPosition), params);
}

// Above the last stage of an area stands its boss, or the best players of the season. The view aims higher there,
// because the area's banner would cover them.
void AreaWorldScroller::ScrollToStage(int stageId, const ui::ScrollParams& params) {
    if (!World()) return;
    const bool isLast = std::ranges::any_of(world->Maps(), [stageId](const auto& map) {
        return !map->Stages().empty() && map->Stages().back()->stageId == stageId;
    });
    ScrollToMarker(world->LookUp().GetStage(stageId), params, isLast ? 280 : 0);
}

void AreaWorldScroller::ScrollToSlot(int slotId, const ui::ScrollParams& params) {
    if (World()) ScrollToMarker(world->LookUp().GetSlot(slotId), params);
}

void AreaWorldScroller::ScrollToBoss(int areaId, const ui::ScrollParams& params) {
    if (World()) ScrollToMarker(world->LookUp().GetBoss(areaId), params);
}

void AreaWorldScroller::ScrollToMarker(const engine::Component* marker, const ui::ScrollParams& params, float above) {
    if (!marker) return;
    // A hidden world lies far out of view. Subtracting that offset gives the position that the marker has once the
    // world is visible.
    const engine::Vector3 hiddenBy =
        world->GetTransform().Position() - world->Object().Parent()->GetTransform().Position();
    ScrollToWorldPosition(marker->GetTransform().LocalToWorld().Point({0, above, 0}) - hiddenBy, params);
}

engine::Vector2 AreaWorldScroller::GetPositionInUISpace(const engine::Transform& target) const {
    return static_cast<engine::Vector2>(scroller->GetTransform().WorldToLocal().Point(target.Position()));
}

}
