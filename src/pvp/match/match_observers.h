#pragma once

#include <optional>

#include "engine/signal.h"
#include "pvp/connection/photon_listener.h"
#include "pvp/connection/timer.h"
#include "pvp/match/match_connection_exception.h"
#include "pvp/match_service.h"

// They poll a running match, and raise their signal at each check until they are stopped. Starting one that runs, or
// stopping one that does not, does nothing.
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

// Each tenth of a second of waiting adds a point to the score, and each whole second between two waits takes four off.
// The threshold is 100 points.
class SynchronizationObserver : public ISynchronizationObserver, public virtual engine::Living {
public:
    void Start(bool updateScore) override;  // also switches the counting of an observer that runs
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

// Asks for a rejoin on its own timer. It stops by itself with either signal.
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

    int failedTries = 0;  // a restart does not reset it
    Timer timer;
};

}
