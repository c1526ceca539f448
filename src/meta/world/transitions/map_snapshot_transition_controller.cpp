/*
 * Plays the change from one profile snapshot to another as a sequence of steps on the map tab.
 * ShowTransition queues a transition while another one runs; otherwise it shows the start state
 * and has BuildSequencer compare the two snapshots and pick the steps. OnFrame drives the active
 * sequencer, and its finish signal starts the next transition from the queue or ends the run.
 */
#include "meta/world/transitions/map_snapshot_transition_controller.h"

#include <algorithm>
#include <cmath>

#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/main_dialog.h"
#include "meta/progression/win_count_reward.h"
#include "meta/widgets/particle_attractor_animator.h"
#include "meta/world/tab/map_tab_panel.h"
#include "meta/world/tab/map_tab_visuals_controller.h"
#include "player/progress/map_progress_service.h"

namespace quintara::meta {

static bool CanCollectDailyChest(const player::PlayerProfileSnapshot& snapshot) {
    return WinCountRewardHelper::GetState(snapshot.winCountTimePassed, snapshot.winCountPoints) ==
           EWinCountRewardStates::Collectable;
}

static bool HasGainedCurrency(const player::PlayerProfileSnapshot& before, const player::PlayerProfileSnapshot& after) {
    // One currency that has grown is enough, even if another has shrunk. If there are only losses,
    // the transition gets no currency step.
    return std::ranges::any_of(player::PlayerProfileSnapshot::currencyTypes, [&](player::ERewardType type) {
        return after.GetCurrencyAmount(type) > before.GetCurrencyAmount(type);
    });
}

void MapSnapshotTransitionController::Describe(engine::Description<MapSnapshotTransitionController>& d) {
    using D = MapSnapshotTransitionController;
    d.Base<Component>().Fields<&D::config, &D::mapTabPanel, &D::visualsController>();
}

void MapSnapshotTransitionController::ShowTransition(const MapTransition& transition) {
    // A queued transition does not get the ShowSnapshot below when its turn comes: it builds on
    // what the one before it has left on the tab.
    if (IsInTransition()) return transitionQueue.push_back(transition);
    visualsController->ShowSnapshot(transition.previousState, true);
    StartSequencer(transition);
}

void MapSnapshotTransitionController::StopTransition() {
    // The queue must be emptied first. Skipping can finish the sequence, and OnSequenceFinished
    // would then start the next transition in it.
    transitionQueue.clear();
    if (activeSequencer) activeSequencer->SkipSteps();
}

void MapSnapshotTransitionController::OnFrame() {
    if (activeSequencer) activeSequencer->Update(engine::The<engine::Clock>().DeltaTime());
}

void MapSnapshotTransitionController::StartSequencer(const MapTransition& transition) {
    activeSequencer = BuildSequencer(transition);
    // Added before Start, so that a sequence that finishes at once is noticed too.
    activeSequencer->OnSequenceFinished.Add(engine::Bind<&MapSnapshotTransitionController::OnSequenceFinished>(this));
    activeSequencer->Start();
}

void MapSnapshotTransitionController::OnSequenceFinished(Sequencer&) {
    activeSequencer.reset();
    if (transitionQueue.empty()) return OnTransitionFinished();
    // Taken out before pop_front, which destroys the element, because StartSequencer works on a
    // reference.
    const MapTransition next = std::move(transitionQueue.front());
    transitionQueue.pop_front();
    StartSequencer(next);
}

std::unique_ptr<Sequencer> MapSnapshotTransitionController::BuildSequencer(const MapTransition& transition) {
    using std::make_shared;
    // The steps share this copy of the config and the transition, and keep it alive for as long as
    // they need it.
    const auto data = make_shared<const MapRewardStepData>(mapTabPanel, visualsController, config, transition);
    const player::PlayerProfileSnapshot &before = transition.previousState, &after = transition.newState;
    const player::AreaWorldState &from = before.worldState, &to = after.worldState;
    const bool isNewArea = to.areaId != from.areaId;
    Sequencer::Steps steps;

    if (transition.scrollToSource) steps.push_back(make_shared<ScrollToSourceMapRewardStep>(data));
    // Belongs together with the step further down that allows interaction again. Both depend on
    // isNewArea, and the area step has to stay between them.
    if (isNewArea) steps.push_back(SetInteractionMapRewardStep(false));
    steps.push_back(make_shared<DelayStep>(0.1f, false));
    steps.push_back(SetDefaultStateStep(from));
    if (transition.awaitWorldLoading) steps.push_back(make_shared<WaitForReadyWorldMapRewardStep>(data));
    if (transition.startDelay > 0) steps.push_back(make_shared<DelayStep>(transition.startDelay, true));

    // A chest that was collectable and no longer is counts as collected. This goes before the test
    // for more points, so a transition shows either the collection or an increase. An increase
    // plays only if the required count was not yet reached: if 3 wins were required, 2 to 3 plays
    // and 3 to 4 does not.
    if (CanCollectDailyChest(before) && !CanCollectDailyChest(after)) {
        steps.push_back(make_shared<WinCountRewardCollectMapRewardStep>(data));
    } else if (before.winCountPoints < WinCountRewardHelper::RequiredWinCount &&
               after.winCountPoints > before.winCountPoints) {
        steps.push_back(make_shared<WinCountIncreaseMapRewardStep>(data));
    }
    if (HasGainedCurrency(before, after)) steps.push_back(make_shared<CurrencyMapRewardStep>(data));

    // The area step also shows the new stage with its points, so the stage steps are only for
    // changes within an area. A change of stage there needs both: first the points of the old
    // stage, then the move to the new one.
    if (isNewArea) {
        steps.push_back(make_shared<AreaUnlockedMapRewardStep>(data));
        steps.push_back(SetInteractionMapRewardStep(true));
    } else if (to.stageId != from.stageId || to.stagePoints != from.stagePoints) {
        steps.push_back(make_shared<StagePointMapRewardStep>(data));
        if (to.stageId != from.stageId) steps.push_back(make_shared<StageUnlockedMapRewardStep>(data));
    }

    if (to.bossAvailable && !from.bossAvailable) steps.push_back(make_shared<BossFightUnlockMapRewardStep>(data));
    // A boss that has just become available is left to the step above. The threshold ignores tiny
    // differences: 0.5 to 0.5005 adds no step, 0.5 to 0.6 does.
    if (!isNewArea && from.bossAvailable && to.bossAvailable && std::abs(to.bossDamage - from.bossDamage) > 0.001f) {
        steps.push_back(make_shared<BossDamageMapRewardStep>(data));
    }

    std::vector<int> updatedSlots;
    // Goes through the slots of the new state only, so a slot that has disappeared adds nothing.
    for (const player::MapSlotSnapshot& slot : to.mapSlots) {
        if (HasMapSlotChanged(from.GetSlotSnapshot(slot.slotDefinitionId), slot))
            updatedSlots.push_back(slot.slotDefinitionId);
    }
    if (!updatedSlots.empty()) steps.push_back(make_shared<MapSlotsMapRewardStep>(data, std::move(updatedSlots)));
    return std::make_unique<Sequencer>(std::move(steps));
}

std::shared_ptr<ISequenceStep> MapSnapshotTransitionController::SetInteractionMapRewardStep(bool isInteractable) {
    const auto set = [this, isInteractable] {
        mapTabPanel->GetMainDialog().InteractionController().SetInteractable(*this, isInteractable);
        core::GlobalContext::GetSignal<SetCurrencyBarInteractableSignal>().Dispatch(*this, isInteractable);
        return true;
    };
    return std::make_shared<DelegatedSequenceStep>(set, nullptr, set);
}

// Shows the name of the area in which the transition begins.
std::shared_ptr<ISequenceStep> MapSnapshotTransitionController::SetDefaultStateStep(
    const player::AreaWorldState& state) {
    return std::make_shared<DelegatedSequenceStep>([this, areaId = state.areaId] {
        const auto* const area =
            core::GlobalContext::GetService<player::MapProgressService>()->GetAreaDefinition(areaId);
        if (area) mapTabPanel->UpdateAreaNameBanderole(*area);
    });
}

bool MapSnapshotTransitionController::HasMapSlotChanged(const player::MapSlotSnapshot* oldState,
                                                        const player::MapSlotSnapshot& newState) {
    // A slot without an old snapshot counts as changed. Otherwise the new state must hold a reward
    // that was not there before: nothing to A and A to B count, A to A and A to nothing don't.
    if (!oldState) return true;
    return newState.reward && (!oldState->reward || oldState->reward->definitionId != newState.reward->definitionId);
}

}
