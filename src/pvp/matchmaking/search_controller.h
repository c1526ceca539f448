#pragma once

#include <memory>
#include <string>

#include "pvp/connection/timer.h"
#include "pvp/matchmaking/matchmaking_controller.h"

namespace quintara::pvp {

class AbstractRoomInfo;
class Matchmaking_JoinTask;
class Matchmaking_RequestTask;
class PhotonTask;

// Searches the lobby of a game mode for an opponent, one task after the other:
//
//     CLIENT   connect, join until the time is over, request the match
//     MASTER   connect, try to join once, create a room, request the match and wait in the room
//     NONE     connect, request a match against a bot or the boss in a hidden room
//
// If nobody is found, a bot is used. If that bot would be stronger than the player, it is only offered, and the search
// restarts with a new role. A controller can only be used for one search. It leaves the room open, because the match is
// played there.
class AQntMatchmakingController : public IMatchmakingController {
public:
    enum class Role { NONE, MASTER, CLIENT };

    explicit AQntMatchmakingController(match::EMatchTypes matchType = match::EMatchTypes::PvPMatch);

    void SetGameMode(std::shared_ptr<const match::GameMode> newGameMode) override;
    void StartMatchmaking(Callbacks newCallbacks) override;
    bool AbortMatchmaking(EMatchmakingAbortedReason reason) override;
    void StartStrongBotMatch() override;
    void Abandon() override;
    void RestartMatchmaking();  // with a new role and time limit

    match::EMatchTypes MatchType() const { return matchType; }

protected:
    enum class States { NotStarted, Connecting, Joining, Creating, Aborting, Ended };

    virtual Role ChooseMatchmakingRole();
    virtual std::shared_ptr<AbstractRoomInfo> GetRoomInfo();
    virtual int GetPhotonViewId() const { return 127; }
    virtual void OnConnected();
    virtual void OnEnteredRoom();
    virtual void OnTaskFailed(EMatchmakingFailedReason reason);

    void UpdateMatchmakingTime(AbstractRoomInfo& info) const;
    void ContinueSearch(engine::Callback<> step);
    void StartJoinTask(std::shared_ptr<Matchmaking_JoinTask> task);
    void StartCreateRoomTask();
    void StartRequestTask(std::shared_ptr<Matchmaking_RequestTask> task, std::shared_ptr<match::BotConfig> bot = {});
    const Matchmaking_JoinTask* CurrentJoinTask() const;  // null if the last task was of another type
    int RequiredPlayerCount() const;

    void Abort_Internal(EMatchmakingAbortedReason reason);
    void OnFailed_Internal();

    std::shared_ptr<const match::GameMode> gameMode;
    std::string lobby;
    std::shared_ptr<AbstractRoomInfo> roomInfo;
    States state = States::NotStarted;
    Role role = Role::NONE;

private:
    void OnRequestFailed(const engine::Callback<>& handleFailure);
    void OnBackendIdle();
    void StartConnectTask();
    void EnableBotMatch();
    void RequestBotMatch();
    void RequestAreaBossMatch();
    void FinishMatchmaking_Internal(const MatchPlayers& players);

    void StartTask(std::shared_ptr<PhotonTask> task, engine::Callback<> onFinished);
    void WhenOutsideRooms(engine::Callback<> step);
    engine::Callback<> UnlessAborted(engine::Callback<> step);
    Callbacks End();
    void OnTaskAbortableChanged(bool, bool isAbortable) { isMatchAbortable.SetValue(isAbortable); }
    void OnTaskSlowChanged(bool, bool isSlow) { hasSlowConnection.SetValue(isSlow); }

    match::EMatchTypes matchType;
    Callbacks callbacks;
    std::shared_ptr<PhotonTask> currentTask;  // is kept after it has finished
    Timer nextStep;                           // the delay between two tasks
    EMatchmakingAbortedReason abortReason = EMatchmakingAbortedReason::None;
};

}
