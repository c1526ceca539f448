#include "meta/classes.h"

#include "meta/world/area/area_world_input.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/area/asset_providers.h"
#include "meta/world/widgets/area_unlock_widget.h"
#include "meta/world/widgets/ktplay_button.h"
#include "meta/world/widgets/new_area_map_widget.h"

namespace quintara::meta {

void RegisterAreaWorldClasses() {
    using engine::Classes::Register;
    Register<AreaWorldWidget, AreaWorldInputComponent, AreaWorld, AreaMap, AreaMapSlice, AssetBundle>();
    Register<MapStageComponent, MapSlotComponent, MapBossComponent, MapRankedHeroComponent, DecorationGroup>();
    Register<MapStageWidget, MapSlotWidget, MapBossWidget, MapBossVisuals, MapRankedHeroWidget>();
    Register<InstantSlotRewardWidget, AdChestSlotRewardWidget, SeasonEndSlotRewardWidget, QuestSlotRewardWidget>();
    Register<KtPlayButton, AreaUnlockWidget, UnlockedHeroCell, NewAreaMapWidget>();
}

}
