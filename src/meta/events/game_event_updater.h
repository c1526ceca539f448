#pragma once

#include "app/services/timer_service.h"
#include "engine/callback.h"
#include "engine/life.h"

namespace quintara::meta {

// Decides when the game asks for its game events anew: at most once a minute, unless it is forced, and only in the
// menu. While a team plays an event, that is every three minutes; and at once after a minute in the background and when
// the player joins or leaves a clan.
class GameEventUpdater : public engine::Living {
public:
    explicit GameEventUpdater(engine::Callback<> request);

    void RequestUpdate(bool force);  // one that has to wait is made up for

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
