/*
 * Brings the widgets of an event from one state to another, at once or as a sequence of
 * animations. PlayTransition first shows the old state, then its routine waits until the view is
 * in front and plays the collected rewards, the change of the limitation and the score gained
 * level by level. Each step starts a child routine and waits for it, so that they never overlap.
 * At the end the new state is applied as a whole and the callback is called. Stopping ends every
 * routine without that callback.
 */
#include "meta/events/view/event_transition_controller.h"

#include "app/scenes/game_scenes.h"
#include "core/messaging/global_context.h"
#include "meta/events/view/event_limitation_widget.h"
#include "meta/events/view/journey_progress_widget.h"
#include "meta/events/view/reward_journey_widget.h"
#include "meta/events/view/score_widget.h"
#include "ui/dialogs/adialog.h"
#include "ui/tabs/tab_view.h"

namespace quintara::meta {

using engine::Finished;
using engine::Seconds;

void EventTransitionController::Describe(engine::Description<EventTransitionController>& d) {
    using D = EventTransitionController;
    d.Base<Component>()
        .Fields<&D::scoreWidget, &D::journeyWidget, &D::progressWidget, &D::limitationWidget>()
        .Fields<&D::scrollDuration, &D::delayBetweenRewards, &D::delayBetweenMultiUpdates, &D::postLevelDelay>();
}

void EventTransitionController::ShowState(const GameEventState& state, bool scrollToLevel) {
    // An older transition must end first, or it would go on writing its own states over this one.
    StopTransition();
    SetState(state, scrollToLevel);
}

void EventTransitionController::SetState(const GameEventState& state, bool scrollToLevel) {
    // Dereferenced at once, so a level is expected here even when the event is finished.
    const EventLevelState& upcoming = *state.GetUpcomingLevel(true);
    const RewardJourneyLevel& level = *upcoming.definition;
    scoreWidget->Set(level.index, upcoming.reachedScore, level.requiredScore, state.HasFinishedEvent());
    limitationWidget->SetState(state.LimitationState());
    journeyWidget->SetState(state);
    for (const EventLevelState& each : state.GetLevels())
        progressWidget->SetState(each.definition->index, each.state, false);
    if (!scrollToLevel) return;
    const EventLevelState* const reached = state.GetReachedLevel();
    // Goes to the level the player has reached, or to the upcoming one if none has been reached
    // yet.
    journeyWidget->ScrollToLevel(reached ? reached->definition->index : level.index, {});
}

void EventTransitionController::PlayTransition(SharedState prevState, SharedState newState, bool scrollToLevel) {
    StopTransition();
    // The animations start from what the widgets show, so the old state has to be on display
    // before the routine begins.
    SetState(*prevState, scrollToLevel);
    transition = StartRoutine(Play(std::move(prevState), std::move(newState)));
}

bool EventTransitionController::IsSeen() const {
    const auto* const dialog = Object().GetAbove<ui::ADialog>();
    const auto* const tab = Object().GetAbove<ui::TabPanel>();
    // Without a dialog above it the view never counts as seen, while a missing tab panel is no
    // obstacle. A scene that is still loading would hide the animation, so that counts as unseen,
    // too.
    return dialog && dialog->IsForeground() && (!tab || tab->IsFocused()) &&
           !core::GlobalContext::GetModel<app::ISceneModel>()->IsLoadingScene();
}

static int LevelIndex(const GameEventState& state) { return state.GetUpcomingLevel(true)->definition->index; }

// The indices of the level's rewards that change to `state`.
static std::vector<int> FindChanges(const GameEventState& prev, const GameEventState& next, int level,
                                    EEventRewardState state) {
    std::vector<int> rewards;
    // The same indices are used for both states, so the old one must have as many levels and
    // rewards as the new one.
    const auto &before = prev.GetLevels()[level].rewards, &after = next.GetLevels()[level].rewards;
    for (int i = 0; i < std::ssize(after); ++i) {
        // Only changes count: a reward that was already collected before is not played again.
        if (after[i] == state && before[i] != state) rewards.push_back(i);
    }
    return rewards;
}

engine::Routine EventTransitionController::Play(SharedState prev, SharedState next) {
    const auto isSeen = [this] { return IsSeen(); };
    // Checked only before the first step. A transition that has begun goes on even if something
    // covers the view later.
    co_await engine::Until(isSeen);

    for (int level = 0; level < std::ssize(next->GetLevels()); ++level) {
        std::vector<int> collected = FindChanges(*prev, *next, level, EEventRewardState::Collected);
        if (collected.empty()) continue;
        // The child routines take the shared state and the list by value, because a routine
        // outlives the expression that starts it.
        const auto showing = StartRoutine(ShowRewards(next, level, EEventRewardState::Collected, std::move(collected)));
        co_await Finished(showing);
    }

    if (prev->LimitationState().count != next->LimitationState().count) {
        const float duration = limitationWidget->TransitionToState(next->LimitationState());
        // The limitation widget tells how long its animation takes; the next step waits for that
        // and a short pause.
        co_await Seconds(duration + delayBetweenMultiUpdates);
    }

    const int lastLevel = LevelIndex(*next);
    const bool hasScored = lastLevel > LevelIndex(*prev) || next->ReachedScore() > prev->ReachedScore();
    // Covers the old and the new upcoming level and those between them. Going from level 2 to
    // level 4 advances 2, 3 and 4; more score within level 2 advances only that one. Without any
    // gain the loop is skipped, although the first level would meet the condition.
    for (int level = LevelIndex(*prev); hasScored && level <= lastLevel; ++level) {
        const auto advancing = StartRoutine(AdvanceScore(prev, next, level, lastLevel));
        co_await Finished(advancing);
    }

    co_await Seconds(delayBetweenMultiUpdates);
    SetState(*next, false);  // also sets what was not animated
    // Cleared before the callback, so that listeners no longer see a running transition. Clearing
    // it afterwards would lose the handle of a transition that a listener has just started.
    transition = nullptr;
    TransitionFinishedCallback();
}

engine::Routine EventTransitionController::ShowRewards(SharedState next, int level, EEventRewardState state,
                                                       std::vector<int> rewards) {
    for (const int reward : rewards) {
        journeyWidget->SetRewardState({level, reward}, state, true);
        co_await Seconds(delayBetweenRewards);
    }
    // Also runs for an empty list, so the level's state and its mark for collectable rewards are
    // always brought up to date.
    ShowLevel(next->GetLevels()[level], next->GetLevels()[level].state, true);
}

void EventTransitionController::ShowLevel(const EventLevelState& level, ERewardJourneyLevelState state, bool transit) {
    progressWidget->SetState(level.definition->index, state, transit);
    // The mark for collectable rewards comes from the level's own data, while the state is the
    // caller's choice and may differ from the stored one during an animation.
    journeyWidget->SetLevelState(level.definition->index, HasCollectableReward(level), state, transit);
}

engine::Routine EventTransitionController::AdvanceScore(SharedState prev, SharedState next, int level, int lastLevel) {
    const int startScore = prev->GetLevels()[level].reachedScore, endScore = next->GetLevels()[level].reachedScore;
    const int requiredScore = next->GetLevels()[level].definition->requiredScore;
    // The last argument tells whether the level was already full at the start.
    const auto counting = StartRoutine(
        scoreWidget->TransitScore(level, startScore, endScore, requiredScore, startScore >= requiredScore));
    co_await Finished(counting);

    // Each level before the last one has been completed on the way. The last one ends with a
    // celebration only if the event became finished between the two states.
    const bool isCompleted = level < lastLevel, isFinished = next->HasFinishedEvent() && !prev->HasFinishedEvent();
    if (!isCompleted && !isFinished) co_return;
    // If the score goes from level 2 to the end of the event at level 4, levels 2 and 3 play a
    // level-up and level 4 finishes the journey.
    const auto celebrating = StartRoutine(isCompleted ? LevelUp(next, level) : FinishJourney(next, level));
    co_await Finished(celebrating);
    // Rewards become collectable on screen only after the celebration, as they are what completing
    // the level has earned.
    std::vector<int> rewards = FindChanges(*prev, *next, level, EEventRewardState::Collectable);
    const auto showing = StartRoutine(ShowRewards(next, level, EEventRewardState::Collectable, std::move(rewards)));
    co_await Finished(showing);
    co_await Seconds(postLevelDelay);
    // There is no further level to scroll to after the last one.
    if (!isCompleted) co_return;
    journeyWidget->ScrollToLevel(level + 1, {.duration = scrollDuration});
    co_await Seconds(scrollDuration);
    // The new state may already have this level as finished. It is shown as upcoming until the
    // loop reaches it and plays its own completion.
    ShowLevel(next->GetLevels()[level + 1], ERewardJourneyLevelState::Upcoming, true);
    co_await Seconds(delayBetweenMultiUpdates);
}

engine::Routine EventTransitionController::LevelUp(SharedState next, int level) {
    journeyWidget->ScrollToLevel(level, {.duration = scrollDuration});
    // These references stay valid across the waits because the routine holds a share of the state.
    // The next level exists, as this runs only for levels before the last one.
    const EventLevelState &completed = next->GetLevels()[level], &upcoming = next->GetLevels()[level + 1];
    const auto animating = StartRoutine(scoreWidget->AnimateLevelUp(level, completed.definition->requiredScore,
                                                                    level + 1, upcoming.definition->requiredScore));
    co_await Finished(animating);
    ShowLevel(completed, ERewardJourneyLevelState::Finished, true);
}

engine::Routine EventTransitionController::FinishJourney(SharedState next, int level) {
    const EventLevelState& last = next->GetLevels()[level];
    scoreWidget->Set(level, last.reachedScore, last.definition->requiredScore, true);
    journeyWidget->ScrollToLevel(level, {.duration = scrollDuration});
    // Waits until the level has scrolled into view, so that its change to finished can be seen.
    co_await Seconds(scrollDuration);
    ShowLevel(last, ERewardJourneyLevelState::Finished, true);
}

}
