#pragma once

#include <algorithm>

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::sdk {

// Tells a client when to ping its server, and when the connection counts as lost. It counts frame time in seconds. A
// long frame counts as a short one, because the client could not send a ping during it.
class Heartbeat {
public:
    void Restart() { *this = {}; }
    void CountFrame() {
        const double seconds = std::min<double>(engine::The<engine::Clock>().UnscaledDeltaTime(), longestCountedFrame);
        sinceStart += seconds, sincePing += seconds, silence += seconds;
    }
    void Hear() { silence = 0; }

    double SecondsSinceStart() const { return sinceStart; }
    bool IsPeerSilent(double seconds = 3) const { return silence >= seconds; }
    bool TakePing() {  // true once a second
        if (sincePing < pingInterval) return false;
        sincePing = 0;
        return true;
    }

private:
    static constexpr double pingInterval = 1, longestCountedFrame = 1;

    double sinceStart = 0, sincePing = 0, silence = 0;
};

}
