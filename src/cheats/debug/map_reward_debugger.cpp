/*
 * Plays authored map changes without earning anything. A scenario is looked up by name in a shared
 * asset; its start snapshot is shown, and then a signal schedules the transition to its end
 * snapshot, either as a plain map change or as a reward. The other operations show the real
 * profile or a test snapshot, or stop a running transition.
 */
#include "cheats/debug/map_reward_debugger.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "meta/rewards/reward_service.h"
#include "meta/world/tab/map_tab_visuals_controller.h"
#include "meta/world/transitions/map_snapshot_transition_controller.h"

namespace quintara::cheats {

static const MapRewardScenarios& Authored() {
    return engine::The<engine::Assets>().Load<MapRewardScenarios>("world/scenarios");
}

void MapRewardScenarios::Entry::Describe(engine::Description<Entry>& d) {
    using D = Entry;
    d.Fields<&D::name, &D::start, &D::end, &D::handleAsReward, &D::rewardType, &D::slotId, &D::matchType, &D::position,
             &D::scrollToSource>();
}

void MapRewardScenarios::Describe(engine::Description<MapRewardScenarios>& d) {
    d.Base<Asset>().Fields<&MapRewardScenarios::testSnapshot, &MapRewardScenarios::scenarios>();
}

void MapRewardDebugger::Describe(engine::Description<MapRewardDebugger>& d) {
    using D = MapRewardDebugger;
    d.Base<Component>()
        .Fields<&D::scenario, &D::transitionController, &D::contentController>()
        .Call<&D::ShowRealProfile>("ShowRealProfile")
        .Call<&D::ShowTestSnapshot>("ShowTestSnapshot")
        .Call<&D::PlayScenario>("PlayScenario")
        .Call<&D::Stop>("Stop");
}

void MapRewardDebugger::ShowRealProfile() { contentController->ShowCurrentState(true); }
void MapRewardDebugger::ShowTestSnapshot() { contentController->ShowSnapshot(Authored().testSnapshot, true); }
void MapRewardDebugger::Stop() { transitionController->StopTransition(); }

void MapRewardDebugger::PlayScenario() {
    const auto& entries = Authored().scenarios;
    // Names must match exactly, and of several entries with the same name the first is played.
    const auto entry = std::ranges::find(entries, scenario, &MapRewardScenarios::Entry::name);
    if (entry != entries.end()) return Play(*entry);
    std::string names;
    // Collects the valid names for the warning; the separator is left out before the first, so "a"
    // and "b" become "a, b".
    for (const auto& each : entries) names += (names.empty() ? "" : ", ") + each.name;
    core::Logger<MapRewardDebugger>().LogWarning("There is no scenario '{0}', only: {1}", scenario, names);
}

void MapRewardDebugger::Play(const MapRewardScenarios::Entry& entry) const {
    engine::Log::Message("Showing scenario: " + entry.name);
    // Puts the map into the state from which the transition starts, whatever it showed before.
    contentController->ShowSnapshot(entry.start, true);
    // A plain transition carries its source position and scroll setting directly. A reward carries
    // the match type and slot id instead, so `position` and `scrollToSource` have no effect on
    // that path.
    if (!entry.handleAsReward) {
        return core::GlobalContext::GetSignal<meta::ScheduleMapTransitionSignal>().Dispatch(
            {entry.start, entry.end, meta::FixedPositionGetter{entry.position}, entry.scrollToSource});
    }
    const std::vector<player::RewardDetail> details = {{player::ERewardDetails::MatchType, entry.matchType},
                                                       {player::ERewardDetails::MapSlotId, entry.slotId}};
    core::GlobalContext::GetSignal<meta::ScheduleRewardMapTransitionSignal>().Dispatch(
        std::make_shared<player::Reward>(-1, entry.rewardType, entry.start, entry.end, details));
}

}
