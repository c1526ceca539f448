#pragma once

#include <limits>

#include "pvp/connection/timer.h"

namespace quintara::pvp {

// Samples the ping once a second, and logs the statistics every three seconds.
class PhotonConnectionAnalyzer : public virtual engine::Living {
public:
    void Start();
    void Stop();
    void Reset() { pings = {}; }

private:
    void Update();
    void PrintData() const;

    struct Pings {
        int min = std::numeric_limits<int>::max(), max = 0, average = 0, count = 0;
    } pings;
    Timer updateTimer, printTimer;
};

}
