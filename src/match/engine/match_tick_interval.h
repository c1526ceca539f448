#pragma once

#include "engine/routine.h"
#include "engine/signal.h"

namespace quintara::match {

// Raises a signal every so many match ticks, at the same tick on every device. Stops with its end.
class MatchTickInterval : public virtual engine::Living {
public:
    explicit MatchTickInterval(int tickInterval);  // at least 1

    void Start();               // the first time comes one interval later
    void Start(int firstTick);  // or at a tick to come
    void Stop();
    bool IsRunning() const { return nextTick > 0; }
    int TickInterval() const { return tickInterval; }
    int NextTick() const { return nextTick; }

    engine::Signal<> TickSignal;

private:
    void OnTick();

    const int tickInterval;
    int nextTick = 0;  // 0: not running
};

// What a routine waits for until the match has come to a tick or turn.
engine::Until WaitForTick(int tick);
engine::Until WaitForTicks(int ticks);  // from now on
engine::Until WaitForTurn(int turn);

}
