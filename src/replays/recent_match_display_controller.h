#pragma once

#include "app/services/timer_service.h"

namespace quintara::replays {

// Adds recent matches of other players to the list one after the other. After a pause, it adds about as many as it
// would have added meanwhile.
class RecentMatchDisplayController : public engine::Living {
public:
    RecentMatchDisplayController();

    void Start();
    void Stop();

    engine::DateTime lastUpdate;  // when the next match is due

private:
    void ShowNextMatches(int count);
    void StartTimer();

    app::TimerHandle updateHandle;
    bool isRunning = false;
};

}
