#pragma once

#include <optional>

#include "engine/signal.h"
#include "match/engine/match_service.h"
#include "pvp/connection/photon_listener.h"
#include "pvp/connection/timer.h"
#include "pvp/match/match_connection_exception.h"

// Observers that check a running match regularly, and dispatch their signal at each check until they are stopped.
// Starting a running observer or stopping a stopped one does nothing.
namespace quintara::pvp {

class ConnectionObserver : public virtual engine::Living {
public:
    void Start();
    void Stop();

    engine::Signal<> OnConnectionLost;

private:
    void CheckConnection();

    Timer timer;
};

class PvPMatchObserver : public virtual engine::Living {
public:
    void Start();
    void Stop();

    engine::Signal<> OnPlayerLeft;

private:
    void CheckPlayers();

    Timer timer;
};

// Measures how long the match waits for a peer: each tenth of a second adds 1 to the score, and each full second
// between two waits subtracts 4. The threshold is 100.
class SynchronizationObserver : public match::ISynchronizationObserver, public virtual engine::Living {
public:
    void Start(bool updateScore) override;  // `updateScore` also applies to an observer that is already running
    void Stop() override;
    int Score() const { return score; }

    engine::Signal<> OnTresholdReached;

private:
    void Update();

    int score = 0;
    bool isCounting = false;
    std::optional<double> lastStopTime;  // in seconds of real time
    Timer timer;
};

// Regularly tries to rejoin the room. Stops itself when it dispatches one of its signals.
class ReconnectionObserver : private IPhotonListener, public virtual engine::Living {
public:
    void Start();
    void Stop();

    engine::Signal<> OnReconnected;
    engine::Signal<EMatchConnectionLossReason> OnFailedToReconnect;

private:
    void TryReconnect();
    void OnPhotonJoinRoomFailed(const sdk::RoomFailure& failure) override;
    void Fail(EMatchConnectionLossReason reason);

    int failedTries = 0;  // not reset by a restart
    Timer timer;
};

}
