/*
 * Plays authored scenarios on the map tab. A scenario holds a start and an end snapshot:
 * PlayScenario puts the start on the tab at once and then dispatches one of two signals that ask
 * for the way to the end. The transition itself runs elsewhere, and Stop reaches it through
 * transitionController.
 */
#include "meta/world/transitions/map_reward_debugger.h"

#include "engine/log.h"
#include "meta/rewards/reward_service.h"
#include "meta/world/tab/map_tab_visuals_controller.h"
#include "meta/world/transitions/map_snapshot_transition_controller.h"

namespace quintara::meta {

void MapRewardDebugger::ScenarioEntry::Describe(engine::Description<ScenarioEntry>& d) {
    using D = ScenarioEntry;
    d.Fields<&D::name, &D::start, &D::end, &D::handleAsReward, &D::rewardType, &D::slotId, &D::matchType, &D::position,
             &D::scrollToSource>();
}

void MapRewardDebugger::Describe(engine::Description<MapRewardDebugger>& d) {
    using D = MapRewardDebugger;
    d.Base<Component>()
        .Fields<&D::testSnapshot, &D::scenarios, &D::transitionController, &D::contentController>()
        .Call<&D::ShowRealProfile>("ShowRealProfile")
        .Call<&D::ShowTestSnapshot>("ShowTestSnapshot")
        .Call<&D::PlayScenarioAt>("PlayScenario")
        .Call<&D::Stop>("Stop");
}

void MapRewardDebugger::ShowRealProfile() { contentController->ShowCurrentState(true); }
void MapRewardDebugger::ShowTestSnapshot() { contentController->ShowSnapshot(testSnapshot, true); }
void MapRewardDebugger::Stop() { transitionController->StopTransition(); }

void MapRewardDebugger::PlayScenario(const ScenarioEntry& entry) {
    engine::Log::Message("Showing scenario: " + entry.name);
    contentController->ShowSnapshot(entry.start, true);
    // Without a reward, the scenario itself names the position where the effects begin and says
    // whether the map scrolls there first.
    if (!entry.handleAsReward) {
        return core::GlobalContext::GetSignal<ScheduleMapTransitionSignal>().Dispatch(
            {entry.start, entry.end, FixedPositionGetter{entry.position}, entry.scrollToSource});
    }
    // As a reward, the match type and slot id travel as details instead, and the entry's position
    // and scrollToSource are not used.
    const std::vector<RewardDetail> details = {{ERewardDetails::MatchType, entry.matchType},
                                               {ERewardDetails::MapSlotId, entry.slotId}};
    core::GlobalContext::GetSignal<ScheduleRewardMapTransitionSignal>().Dispatch(
        std::make_shared<Reward>(-1, entry.rewardType, entry.start, entry.end, details));
}

}
