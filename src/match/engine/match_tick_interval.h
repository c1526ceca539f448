#pragma once

#include "engine/routine.h"
#include "engine/signal.h"

namespace quintara::match {

// Raises `TickSignal` every `tickInterval` ticks, at the same ticks on every device. Stops when it is destroyed.
class MatchTickInterval : public virtual engine::Living {
public:
    explicit MatchTickInterval(int tickInterval);  // at least 1

    void Start();               // the first signal comes after one interval
    void Start(int firstTick);  // the first signal comes at this tick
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

// A routine can `co_await` these until the match reaches a tick or turn.
engine::Until WaitForTick(int tick);
engine::Until WaitForTicks(int ticks);  // from the current tick
engine::Until WaitForTurn(int turn);

}
