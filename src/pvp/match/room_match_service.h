#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/disposable.h"
#include "engine/promise.h"
#include "match/engine/match_result.h"
#include "match/modes/match_configuration_model.h"
#include "pvp/connection/photon_task.h"
#include "pvp/match/match_observers.h"

namespace quintara::pvp {

struct PhotonMatchResult {
    int winnderId = 0, looserId = 0;
    bool isDraw = false;
};

class MatchConnectionLostSignal : public engine::Signal<> {};  // the match continues and tries to reconnect

// Keeps a match in a room going, whatever happens to the connection or the opponent, and reports its result.
//
//     the link breaks                         rejoin the room; if the seat is gone, go on in an own room
//     the opponent leaves                     a bot takes over in the same room
//     the hashes differ, or the peer stalls   leave, and go on in an own room against a bot
//     any of these fails                      go on offline if the mode allows it; else show the error popup
//
// One such recovery runs at a time, and a newer one replaces it. A match never goes back to its remote opponent.
class RoomMatchService : public match::MatchService, public engine::IDisposable {
public:
    RoomMatchService();
    void Dispose() override { Leave(); }

    bool IsPvPMatch() const override { return isPvPMatch; }
    bool IsConnected() const override;
    bool IsPaused() const override { return isPaused; }
    match::ISynchronizationObserver* GetSynchronizationObserver() const override { return syncObserver.get(); }
    // Waiting counts towards giving up on the peer; only has an effect while the match runs.
    void WaitForOtherPlayer(bool isWaiting);

private:
    // Events that start a recovery.
    void OnMatchStarted();
    void OnConnectionLost();
    void OnPlayerLeft();
    void OnHashCodeMismatch();
    void OnTresholdReached();
    void OnFirstHandshakeOverdue();

    // The steps of a recovery.
    using Step = engine::Promise<> (RoomMatchService::*)();
    void Recover(Step step, std::string_view failureText = "Connection Failed!");
    struct TaskTexts {
        std::string_view aborted, failed;  // {0} is the reason
    };
    engine::Promise<> Run(std::shared_ptr<PhotonTask> newTask, const TaskTexts& texts);
    engine::Promise<> Rejoin();
    engine::Promise<> Connect();
    engine::Promise<> CreateRoom();
    engine::Promise<> ReplacePlayerWithBot();
    void EndPvP();
    void CancelTask();

    // The outcomes of a recovery.
    void ContinueMatch();
    void FailedToConnect(const std::exception& failure);
    void ContinueOffline();
    void ShowConnectionFailedPopUp();

    // The end of the match.
    void OnMatchFinished(const match::MatchResultVO& matchResult);
    void ReportResult();
    void ReportResultAgain(const std::exception& failure);
    void RunFinishTask();
    void FinishGameMode();
    void OnSceneChanged(const std::string& scene);
    void Leave();
    void StopObserving();

    bool isPvPMatch;
    bool isPaused = false;
    bool isObserving = true;  // until the match has finished, failed or been left
    bool isRecovering = false;
    bool isPeerOwedHandshakes = false;  // the peer may be waiting for handshakes that were lost with the connection
    double reportDeadline = 0;          // in game time
    std::string matchId;                // a copy, because the match context resets its own earlier
    std::optional<match::MatchResultVO> result;  // from the end of the match until the game mode has handled it

    ConnectionObserver conObserver;
    PvPMatchObserver pvpObserver;
    std::unique_ptr<SynchronizationObserver> syncObserver;  // created at the start of the match
    Timer firstHandshakeTimer;
    std::shared_ptr<PhotonTask> task;  // the latest one
};

}
