#pragma once

#include "app/services/timer_service.h"
#include "engine/callback.h"
#include "engine/life.h"

namespace quintara::meta {

// Decides when the game requests its game events again: only in the menu, and at most once a minute unless forced. It
// requests them every three minutes while there is a team event, and at once when the game returns after a minute in
// the background or the player joins or leaves a clan.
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
