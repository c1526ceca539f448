#pragma once

#include <deque>
#include <memory>

#include "meta/world/transitions/map_reward_steps.h"

namespace quintara::meta {

// Turns the difference between two snapshots of the player into steps, and plays them on the map tab.
class MapSnapshotTransitionController : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<MapSnapshotTransitionController>& d);

    void ShowTransition(const MapTransition& transition);  // queued while another one plays
    void StopTransition();                                 // clears the queue, and skips the steps that allow it
    bool IsInTransition() const { return activeSequencer && activeSequencer->IsRunning(); }
    void OnFrame() override;

    engine::CallbackList<> OnTransitionFinished;  // when the queue is empty

    // A removed reward does not count as a change, because its collect animation has already played.
    static bool HasMapSlotChanged(const player::MapSlotSnapshot* oldState, const player::MapSlotSnapshot& newState);

protected:
    void OnDestroyed() override { activeSequencer.reset(); }

private:
    void StartSequencer(const MapTransition& transition);
    std::unique_ptr<Sequencer> BuildSequencer(const MapTransition& transition);
    std::shared_ptr<ISequenceStep> SetInteractionMapRewardStep(bool isInteractable);
    std::shared_ptr<ISequenceStep> SetDefaultStateStep(const player::AreaWorldState& state);
    void OnSequenceFinished(Sequencer&);

    MapRewardStepConfig config;
    engine::Ref<MapTabPanel> mapTabPanel;
    engine::Ref<MapTabVisualsController> visualsController;

    std::unique_ptr<Sequencer> activeSequencer;
    std::deque<MapTransition> transitionQueue;
};

}
