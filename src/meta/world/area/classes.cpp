/*
 * Registers the area world, its widget, input, maps and slices, the asset bundle and the marker
 * components with the engine's class registry in one call.
 */
#include "meta/classes.h"

#include "meta/world/area/area_world_input.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/area/asset_providers.h"

namespace quintara::meta {

void RegisterAreaWorldClasses() {
    using engine::Classes::Register;
    Register<AreaWorldWidget, AreaWorldInputComponent, AreaWorld, AreaMap, AreaMapSlice, AssetBundle>();
    Register<MapStageComponent, MapSlotComponent, MapBossComponent, MapRankedHeroComponent, DecorationGroup>();
}

}
