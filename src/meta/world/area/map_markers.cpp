/*
 * Describes the map markers to the engine. Only the stage id, slot id and rank are listed as
 * fields; stageNumber, score and widgetAccessor are not, so they have to be set in code.
 */
#include "meta/world/area/map_markers.h"

namespace quintara::meta {

void MapStageComponent::Describe(engine::Description<MapStageComponent>& d) {
    d.Base<Component>().Fields<&MapStageComponent::stageId>();
}

void MapSlotComponent::Describe(engine::Description<MapSlotComponent>& d) {
    d.Base<Component>().Fields<&MapSlotComponent::slotId>();
}

void MapBossComponent::Describe(engine::Description<MapBossComponent>& d) { d.Base<Component>(); }

void MapRankedHeroComponent::Describe(engine::Description<MapRankedHeroComponent>& d) {
    d.Base<Component>().Fields<&MapRankedHeroComponent::rank>();
}

}
