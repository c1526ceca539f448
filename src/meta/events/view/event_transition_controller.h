#pragma once

#include <memory>
#include <vector>

#include "engine/callback_list.h"
#include "meta/events/game_event_state.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

class EventLimitationWidget;
class JourneyLevelProgressWidget;
class RewardJourneyWidget;
class ScoreWidget;

// Shows the progress of a game event on its widgets. PlayTransition animates, step by step, the changes since the state
// that the player has last seen, and waits until the view is in front.
class EventTransitionController : public engine::Component {
public:
    using SharedState = std::shared_ptr<const GameEventState>;

    static void Describe(engine::Description<EventTransitionController>& d);

    void ShowState(const GameEventState& state, bool scrollToLevel);  // without animation
    void PlayTransition(SharedState prevState, SharedState newState, bool scrollToLevel);
    void StopTransition() { StopAllRoutines(); }  // keeps the widgets as they are, without a callback
    bool IsInTransition() const { return transition.IsRunning(); }

    engine::CallbackList<> TransitionFinishedCallback;

private:
    void SetState(const GameEventState& state, bool scrollToLevel);
    bool IsSeen() const;
    engine::Routine Play(SharedState prev, SharedState next);
    engine::Routine ShowRewards(SharedState next, int level, EEventRewardState state, std::vector<int> rewards);
    engine::Routine AdvanceScore(SharedState prev, SharedState next, int level, int lastLevel);
    engine::Routine LevelUp(SharedState next, int level);
    engine::Routine FinishJourney(SharedState next, int level);
    void ShowLevel(const EventLevelState& level, ERewardJourneyLevelState state, bool transit);

    engine::Ref<ScoreWidget> scoreWidget;
    engine::Ref<RewardJourneyWidget> journeyWidget;
    engine::Ref<JourneyLevelProgressWidget> progressWidget;
    engine::Ref<EventLimitationWidget> limitationWidget;

    // In seconds.
    float scrollDuration = 0.5f;
    float delayBetweenRewards = 0.15f;
    float delayBetweenMultiUpdates = 0.2f;
    float postLevelDelay = 0.5f;

    engine::RoutineHandle transition;
};

}
