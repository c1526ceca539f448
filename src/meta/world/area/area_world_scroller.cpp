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
// because the area's banner would cover them. In a tall view the boss must not come too far down: the sign of the next
// area would stick out above the banner.
void AreaWorldScroller::ScrollToStage(int stageId, const ui::ScrollParams& params) {
    if (!World()) return;
    const MapStageComponent* const stage = world->LookUp().GetStage(stageId);
    float above = 0;
    for (const auto& map : world->Maps()) {
        if (map->Stages().empty() || map->Stages().back() != stage) continue;
        above = 300;
        if (!map->Boss()) continue;
        constexpr float lowestBoss = 540;  // below the top of the view
        const float middle = scroller->ScrollRect().Viewport().Size().y / 2;
        const float way = map->Boss()->GetTransform().LocalPosition().y - stage->GetTransform().LocalPosition().y;
        above = std::min(above, way + lowestBoss - middle);
    }
    ScrollToMarker(stage, params, above);
}

void AreaWorldScroller::ScrollToSlot(int slotId, const ui::ScrollParams& params) {
    if (World()) ScrollToMarker(world->LookUp().GetSlot(slotId), params);
}

// Aims at the last stage, so that the view shows both the boss and the player, who stands there.
void AreaWorldScroller::ScrollToBoss(int areaId, const ui::ScrollParams& params) {
    const AreaMap* const map = World() ? world->GetMap(areaId) : nullptr;
    if (map && map->Boss() && !map->Stages().empty()) ScrollToStage(map->Stages().back()->stageId, params);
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
