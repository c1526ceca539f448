#pragma once

#include "engine/signal.h"
#include "player/cooldowns.h"

namespace quintara::meta {

enum class EEventStatus { Unknown = -1, Scheduled, Running, Finished, Dead };

// The status of a live event. Between the backend's answers a countdown switches to the next status.
class EventState : public engine::Living {
public:
    explicit EventState(bool hasLifeTime);  // without a lifetime the event runs until the backend ends it

    EEventStatus Status() const { return status; }
    bool HasLifeTime() const { return hasLifeTime; }
    const player::Cooldown& Timer() const { return timer; }  // time left in the current status
    engine::Signal<engine::TimeSpan>& OnTimerUpdated() { return timer.OnUpdated; }
    engine::TimeSpan GetRemainingTime(EEventStatus ofStatus) const;  // 0 for all but the current status

    // The seconds from now until the event starts, until it stops running, and until it is dead.
    void SetData(float remainingScheduleTime, float remainingRunningTime, float remainingFinishedTime);
    void SetStatus(EEventStatus newStatus, float remainingTime);
    void Dispose();

    engine::Signal<EEventStatus> OnStatusChanged;

private:
    void OnTimerFinished();

    const bool hasLifeTime;
    EEventStatus status = EEventStatus::Unknown;
    float runningDuration = 0, finishedDuration = 0;
    player::Cooldown timer{"EventState-Timer"};
    bool isDisposed = false;
};

}
