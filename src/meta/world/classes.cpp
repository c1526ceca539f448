#include "meta/classes.h"

#include "meta/menu/currency_collect_animator.h"
#include "meta/world/tab/area_boss_widget.h"
#include "meta/world/tab/descaler.h"
#include "meta/world/tab/map_tab_buttons.h"
#include "meta/world/tab/map_tab_panel_controller.h"
#include "meta/world/tab/map_tab_visuals_controller.h"
#include "meta/world/transitions/map_snapshot_transition_controller.h"

namespace quintara::meta {

void RegisterMapTabClasses() {
    using engine::Classes::Register;
    Register<MapTabPanel, MapTabPanelController, MapTabVisualsController, MapSnapshotTransitionController>();
    Register<AreaBossWidget, StartMatchWidget, QuestCollectButton, SocialButton, RankingButton>();
    Register<CurrencyCollectAnimator, Descaler>();
}

}
