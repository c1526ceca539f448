/*
 * Maps each button of the map tab to its action. Most clicks open a dialog; the play button goes
 * through the boss widget, and the quest button scrolls the world. The sole state kept between
 * clicks is the position in the list of quests, which starts over when the tab becomes visible.
 */
#include "meta/world/tab/map_tab_interaction_controller.h"

#include "meta/achievements/achievements_dialog.h"
#include "meta/progression/details_dialogs.h"
#include "meta/settings/player_settings_dialog.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/tab/area_boss_widget.h"
#include "player/game_state.h"
#include "player/progress/quest_service.h"

namespace quintara::replays {
class QuintaraTvDialog;
}
namespace quintara::social {
class RankingDialog;
class SocialDialog;
}

namespace quintara::meta {

MapTabInteractionController::MapTabInteractionController(AreaWorldWidget& areaWorldWidget,
                                                         AreaBossWidget& areaBossWidget)
    : areaWorldWidget(&areaWorldWidget),
      areaBossWidget(&areaBossWidget) {}

void MapTabInteractionController::OnPlayClicked() {
    // The boss widget serves both cases: it opens its panel if the user can fight the boss, and
    // otherwise requests a normal battle itself.
    player::LocalUser().IsReadyForAreaBossFight() ? areaBossWidget->Open() : areaBossWidget->RequestNormalBattle();
}

void MapTabInteractionController::OnProfileClicked() { ui::OpenDialog<PlayerSettingsDialog>(); }
void MapTabInteractionController::OnAchievementsClicked() { ui::OpenDialog<AchievementsDialog>(); }
void MapTabInteractionController::OnSocialClicked() { ui::OpenDialog<social::SocialDialog>(); }
void MapTabInteractionController::OnQuintaraTvClicked() { ui::OpenDialog<replays::QuintaraTvDialog>(); }
void MapTabInteractionController::OnRankingClicked() { ui::OpenDialog<social::RankingDialog>(); }

void MapTabInteractionController::OnHeroClicked() {
    ui::OpenDialog(std::make_shared<SpellTreeDialogContext>(player::LocalUser().ActiveHero()));
}

void MapTabInteractionController::OnQuestCollectButtonClicked() {
    const player::User& user = player::LocalUser();
    const player::ValidQuests quests = core::GlobalContext::GetService<player::QuestService>()->GetValidQuests(
        user.areaDefinitionId.Value(), user.stageDefinitionId.Value(), player::MapReward::ERewardStates::Running);
    // Must precede the indexing below, since a counter of 0 is out of range for an empty list.
    if (quests.slots.empty()) return;
    // The list is fetched anew with each click and may have shrunk, hence the comparison with its
    // current size. With 3 slots the clicks visit 0, 1, 2 and then 0 again.
    if (questSelectionCounter >= quests.slots.size()) questSelectionCounter = 0;
    areaWorldWidget->Scroller().ScrollToSlot(quests.slots[questSelectionCounter++]->mapSlotDefinition->Id(),
                                             {.duration = 0.5f, .ease = engine::Ease::Linear});
}

}
