/*
 * Registers the classes of the map tab with the engine's class registry: the panel and its
 * controllers, the boss dialog and buttons, the widgets that stand on markers, and the rewards
 * shown in slots. The markers themselves are registered apart, in RegisterAreaWorldClasses.
 */
#include "meta/classes.h"

#include "meta/world/tab/area_boss_widget.h"
#include "meta/world/tab/descaler.h"
#include "meta/world/tab/map_tab_buttons.h"
#include "meta/world/tab/map_tab_panel_controller.h"
#include "meta/world/tab/map_tab_visuals_controller.h"
#include "meta/world/transitions/map_snapshot_transition_controller.h"
#include "meta/world/widgets/area_unlock_widget.h"
#include "meta/world/widgets/ktplay_button.h"
#include "meta/world/widgets/map_boss_widget.h"
#include "meta/world/widgets/map_ranked_hero_widget.h"
#include "meta/world/widgets/map_slot_widget.h"
#include "meta/world/widgets/map_stage_widget.h"
#include "meta/world/widgets/new_area_map_widget.h"
#include "meta/world/widgets/slot_reward_widgets.h"
#include "meta/world/widgets/unlocked_hero_cell.h"

namespace quintara::meta {

// MapBossWidget and its like are the widget types that the marker templates name, so a new kind of
// marker needs its widget here and its component in the other function.
void RegisterMapClasses() {
    using engine::Classes::Register;
    Register<MapTabPanel, MapTabPanelController, MapTabVisualsController, MapSnapshotTransitionController>();
    Register<AreaBossWidget, StartMatchWidget, QuestCollectButton, SocialButton, RankingButton>();
    Register<Descaler>();
    Register<MapStageWidget, MapSlotWidget, MapBossWidget, MapBossVisuals, MapRankedHeroWidget>();
    Register<InstantSlotRewardWidget, AdChestSlotRewardWidget, SeasonEndSlotRewardWidget, QuestSlotRewardWidget>();
    Register<KtPlayButton, AreaUnlockWidget, UnlockedHeroCell, NewAreaMapWidget>();
}

}
