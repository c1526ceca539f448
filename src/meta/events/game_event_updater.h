#pragma once

#include "app/services/timer_service.h"
#include "engine/callback.h"
#include "engine/life.h"

namespace quintara::meta {

// Decides when the game requests its game events again: only in the menu, and at most once a minute unless forced. It
// requests them every three minutes while there is a team event, at once when the player joins or leaves a clan, and
// soon after the game returns from a minute in the background.
class GameEventUpdater : public engine::Living {
public:
    explicit GameEventUpdater(engine::Callback<> request);

    void RequestUpdate(bool force);  // delayed if it is not possible now

private:
    void PerformUpdate();
    void ScheduleUpdate();
    void OnUpdateTimer();
    void RestartRegularUpdate();
    void RequestNow();
    void OnReturned(engine::TimeSpan timeAway);

    const engine::Callback<> request;
    engine::DateTime lastUpdate;
    app::TimerHandle updateTimer, regularTimer;
};

}
