/*
 * Writes a profile snapshot to the map tab: currencies on request, then the world, the daily chest
 * and the quest button. The current state takes the same path, as a snapshot made from the live
 * user, so old and new states are shown alike. Nothing is stored here between calls.
 */
#include "meta/world/tab/map_tab_visuals_controller.h"

#include "meta/menu/currency_bar_widget_controller.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/progression/win_count_reward_widget.h"
#include "meta/world/tab/map_tab_panel.h"
#include "player/game_state.h"
#include "player/progress/quest_service.h"

namespace quintara::meta {

void MapTabVisualsController::Describe(engine::Description<MapTabVisualsController>& d) {
    d.Base<Component>().Fields<&MapTabVisualsController::mapTabPanel>();
}

void MapTabVisualsController::ShowCurrentState(bool updateCurrency) {
    ShowSnapshot(player::PlayerProfileSnapshot(player::LocalUser()), updateCurrency);
}

void MapTabVisualsController::ShowSnapshot(const player::PlayerProfileSnapshot& snapshot, bool updateCurrency) {
    // Callers can leave the currency bar out, which also spares its running collect animation from
    // being stopped.
    if (updateCurrency) UpdateCurrencies(snapshot);
    mapTabPanel->SetState(snapshot.worldState);
    UpdateWinCount(snapshot.winCountPoints, snapshot.winCountTimePassed);
    UpdateQuestButton(snapshot.worldState.areaId, snapshot.worldState.stageId);
}

void MapTabVisualsController::UpdateCurrencies(const player::PlayerProfileSnapshot& snapshot) {
    const CurrencyBarWidgetController* const bar = CurrencyBarWidgetController::Instance();
    // The bar may not exist, and the rest of the snapshot is still shown.
    if (!bar) return;
    bar->Widget().CollectAnimator().Stop();  // or gains of a skipped transition would still set older amounts
    for (const player::ERewardType type : player::PlayerProfileSnapshot::currencyTypes) {
        bar->Widget().SetAmount(type, snapshot.GetCurrencyAmount(type));
    }
}

void MapTabVisualsController::UpdateWinCount(int winCountPoints, int winCountTimePassed) {
    WinCountRewardWidget& widget = mapTabPanel->WinCountWidget();
    // The widget wants the time left, not the time passed: with a duration of 100 and 30 passed it
    // gets 70.
    widget.SetCooldown(WinCountRewardHelper::CooldownDuration - winCountTimePassed);
    widget.SetCurrentPoints(winCountPoints);
    // Derived from the snapshot's values instead of the user, so that the chest's state matches
    // the points and cooldown just set.
    widget.SetState(WinCountRewardHelper::GetState(winCountTimePassed, winCountPoints), true);
}

void MapTabVisualsController::UpdateQuestButton(int areaId, int stageId) {
    // Area and stage come from the snapshot, so the quests are selected for the place that the map
    // shows.
    const player::ValidQuests quests = core::GlobalContext::GetService<player::QuestService>()->GetValidQuests(
        areaId, stageId, player::MapReward::ERewardStates::Running);
    mapTabPanel->SetCollectableQuestCount(static_cast<int>(quests.slots.size()), quests.finishedCount);
}

}
