/*
 * Tracks the phase of a live event and moves it on by countdown. SetData turns the backend's three
 * times into a current status and the lengths of the phases after it, and OnTimerFinished picks
 * the next status from those lengths. Both go through SetStatus, which restarts the timer and
 * tells the listeners.
 */
#include "meta/events/event_state.h"

namespace quintara::meta {

EventState::EventState(bool hasLifeTime) : hasLifeTime(hasLifeTime) {}

engine::TimeSpan EventState::GetRemainingTime(EEventStatus ofStatus) const {
    return ofStatus == status ? timer.TimeLeft() : engine::TimeSpan();
}

void EventState::SetData(float remainingScheduleTime, float remainingRunningTime, float remainingFinishedTime) {
    // All three inputs count from now, so their differences are phase lengths: 10, 70 and 100 mean
    // 10 seconds scheduled, 60 running and 30 finished.
    runningDuration = remainingRunningTime - remainingScheduleTime;
    finishedDuration = remainingFinishedTime - remainingRunningTime;
    if (remainingScheduleTime > 0) return SetStatus(EEventStatus::Scheduled, remainingScheduleTime);
    if (remainingRunningTime > 0 || !hasLifeTime) return SetStatus(EEventStatus::Running, remainingRunningTime);
    if (remainingFinishedTime > 0) return SetStatus(EEventStatus::Finished, remainingFinishedTime);
    SetStatus(EEventStatus::Dead, 0);
}

void EventState::SetStatus(EEventStatus newStatus, float remainingTime) {
    if (isDisposed) return;
    const auto onFinished = engine::Bind<&EventState::OnTimerFinished>(this);
    // Removed first, so that repeated calls leave one registration, and none for a status without
    // time left.
    timer.OnFinished.RemoveListener(onFinished);
    const bool hasChanged = std::exchange(status, newStatus) != newStatus;
    timer.SetSecondsLeft(remainingTime);
    if (remainingTime > 0) timer.OnFinished.AddListener(onFinished);
    if (hasChanged) OnStatusChanged.Dispatch(newStatus);  // last, as a listener may read the time left or end the event
}

void EventState::OnTimerFinished() {
    const bool wasScheduled = status == EEventStatus::Scheduled;
    // With 0 seconds SetStatus adds no listener, so no countdown ends this phase.
    if (wasScheduled && !hasLifeTime) return SetStatus(EEventStatus::Running, 0);
    if (wasScheduled && runningDuration > 0) return SetStatus(EEventStatus::Running, runningDuration);
    // A phase without length is skipped: a scheduled event with a running length of 0 and a
    // finished length of 30 goes straight to Finished.
    if ((wasScheduled || status == EEventStatus::Running) && finishedDuration > 0) {
        return SetStatus(EEventStatus::Finished, finishedDuration);
    }
    SetStatus(EEventStatus::Dead, 0);
}

// From here on SetStatus returns at once, so a late answer can neither restart the timer nor
// notify listeners.
void EventState::Dispose() {
    isDisposed = true;
    timer.Dispose();
    OnStatusChanged.Dispose();
}

}
