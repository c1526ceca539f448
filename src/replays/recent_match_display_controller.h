#pragma once

#include "app/services/timer_service.h"

namespace quintara::replays {

// While it runs, recent matches of other players appear one after the other, so that the list is alive. After a pause
// it shows about as many as would have come meanwhile.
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
