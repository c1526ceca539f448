/*
 * Runs the steps of an online search as tasks around the Photon client. Execute sends a request
 * and starts a timeout, and a callback of the client then finishes the task, fails it or schedules
 * Execute again through delayedCall. The attempt counters aren't reset between runs of Execute. An
 * abort request takes effect where Execute or a callback checks for it, and there it comes before
 * success or failure.
 */
#include "pvp/matchmaking/lobby_tasks.h"

#include "backend/requests/account_requests.h"
#include "core/logging/log_manager.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/matchmaking/room_infos.h"

namespace quintara::pvp {

using backend::GetRoomClient;
using sdk::EClientState;
using EFailure = EMatchmakingFailedReason;

namespace {

// Pause between join attempts, which allows at most five per second. With the default of 777
// attempts, the 776 pauses alone take 155.2 s.
constexpr float joinDelay = 0.2f;

auto& ConnectLog() { return core::Logger<Matchmaking_ConnectTask>(); }
auto& JoinLog() { return core::Logger<Matchmaking_JoinTask>(); }
auto& CreateLog() { return core::Logger<Matchmaking_CreateRoomTask>(); }

}

Matchmaking_ConnectTask::Matchmaking_ConnectTask(std::string photonVersion, int photonViewId)
    : PhotonTask(engine::SimpleName<Matchmaking_ConnectTask>()),
      photonVersion(std::move(photonVersion)),
      photonViewId(photonViewId) {
    ConnectLog().LogDebug("Creating new Matchmaking_ConnectTask");
}

// Can run several times, as RetryLater counts up and calls it again. With maxAttempts at 5, the
// fifth RetryLater raises attempt to 5, and the next run fails with TooManyAttempts instead of
// connecting.
void Matchmaking_ConnectTask::Execute() {
    ConnectLog().LogDebug("Starting to Connect to Photon!, Attempt: {0}, MaxAttempts: {1}", attempt, maxAttempts);
    // The retry has now begun, so a disconnect from here on fails the task again.
    willRetry = false;
    if (RequestedAbort()) {
        ConnectLog().LogInfo("Connect: RequestedAbort");
        return OnAborted(taskAbortReason);
    }
    if (attempt >= maxAttempts) {
        ConnectLog().LogWarning("Connect: attempt >= MaxAttempts ({0} >= {1})", attempt, maxAttempts);
        return OnFailed(EFailure::TooManyAttempts);
    }
    PhotonGameObject::Instance().viewId = photonViewId;
    if (GetRoomClient().IsConnectedAndReady()) {
        ConnectLog().LogInfo("Photon is ready and connected -> calling OnConnectedToMaster");
        return OnConnectedToMaster();
    }
    ConnectLog().LogDebug("Connection State before connect attempt: {0}", GetRoomClient().State());
    if (!GetRoomClient().Connect(photonVersion)) return OnConnectRefused();
    ConnectLog().LogDebug("Connecting");
    StartSlowConnectionTimer();
    ArmTimeout();
}

// Called when the client wouldn't start connecting. In the connecting and default cases, nothing
// new is started, and the task waits for OnConnectedToMaster until the timeout.
void Matchmaking_ConnectTask::OnConnectRefused() {
    switch (GetRoomClient().State()) {
        case EClientState::Disconnected:
            ConnectLog().LogWarning("Photon is disconnected, connecting in {0}s again.", connectDelay);
            return delayedCall.Start(connectDelay, [this] { Execute(); });
        case EClientState::Disconnecting:
            return RetryLater();
        case EClientState::Connecting:
            ConnectLog().LogInfo("Photon is already connecting. Add Connect Timer");
            return ArmTimeout();
        default:
            ConnectLog().LogInfo("Photon is connnected, but not connected to Master... Starting Connect Timeout!");
            return ArmTimeout();
    }
}

// Limits the wait for the master server to connectTimeout. If an abort was requested meanwhile,
// the task ends as aborted and not as failed.
void Matchmaking_ConnectTask::ArmTimeout() {
    timeout.Start(connectTimeout, [this] {
        ConnectLog().LogWarning("Photon Connect Timeout, Disconnecting from Photon!");
        if (!AbortIfRequested()) OnFailed(EFailure::Timeout);
    });
}

// Stops the timeout first, or it could fail the task during the pause of connectDelay.
void Matchmaking_ConnectTask::RetryLater() {
    StopSlowConnectionTimer();
    timeout.Stop();
    ++attempt;
    delayedCall.Start(connectDelay, [this] { Execute(); });
}

void Matchmaking_ConnectTask::OnConnectedToPhoton() {
    ConnectLog().LogDebug("OnConnectedToPhoton");
    AbortIfRequested();
}

void Matchmaking_ConnectTask::OnConnectedToMaster() {
    ConnectLog().LogDebug("OnConnectedToMaster");
    if (!AbortIfRequested()) OnFinished();
}

void Matchmaking_ConnectTask::OnFailedToConnectToPhoton(sdk::EDisconnectCause cause) {
    ConnectLog().LogWarning("OnFailedToConnectToPhoton: {0}", cause);
    if (AbortIfRequested()) return;
    // Set before the pause, so that OnDisconnectedFromPhoton doesn't fail the task if it is called
    // before the next Execute.
    willRetry = true;
    cause == sdk::EDisconnectCause::Refused ? CheckAccount() : RetryLater();
}

// The account is banned or in use on another device, and the failure of any request tells the player so. Without this
// check, the search would end in a bot match that is never paid.
void Matchmaking_ConnectTask::CheckAccount() {
    // The connect timeout keeps running during the request and may have ended the task before the
    // answer arrives. In that case no retry may start.
    const auto goOn = [this](const backend::BackendUser&) {
        if (IsRunning()) RetryLater();
    };
    const auto end = [this](const std::exception&) { OnAborted(EMatchmakingAbortedReason::Error); };
    backend::GetUserBackendRequest::SendRequest(false).Done(engine::Bind(this, goOn), engine::Bind(this, end));
}

void Matchmaking_ConnectTask::OnConnectionFail(sdk::EDisconnectCause cause) {
    ConnectLog().LogWarning("OnConnectionFail: {0}", cause);
    RetryLater();
}

void Matchmaking_ConnectTask::OnDisconnectedFromPhoton() {
    ConnectLog().LogInfo("OnDisconnectedFromPhoton");
    if (!AbortIfRequested() && !willRetry) OnFailed(EFailure::NotConnected);
}

// Starts the wait for a callback of the client. The warning is kept as a view until the timeout
// fires, so its text must outlive the wait; the callers here pass string literals.
void Matchmaking_RoomTask::AwaitAnswer(std::string_view timeoutWarning) {
    StartSlowConnectionTimer();
    timeout.Start(operationTimeout, [this, timeoutWarning] {
        core::Logger<Matchmaking_RoomTask>().LogWarning("{0}", timeoutWarning);
        OnFailed(EFailure::Timeout);
    });
}

// Ends the wait of AwaitAnswer. Without it, the timeout of an answered request could fail the task
// during the pause before the next attempt.
void Matchmaking_RoomTask::OnAnswer() {
    StopSlowConnectionTimer();
    timeout.Stop();
}

void Matchmaking_RoomTask::OnDisconnectedFromPhoton() {
    core::Logger<Matchmaking_RoomTask>().LogInfo("OnDisconnectedFromPhoton");
    if (!AbortIfRequested()) OnFailed(EFailure::NotConnected);
}

Matchmaking_JoinTask::Matchmaking_JoinTask(std::shared_ptr<AbstractRoomInfo> roomInfo, int requiredPlayerCount,
                                           std::string lobby, std::string_view className)
    : Matchmaking_RoomTask(className),
      roomInfo(std::move(roomInfo)),
      requiredPlayerCount(requiredPlayerCount),
      lobby(std::move(lobby)) {}

void Matchmaking_JoinTask::Execute() {
    if (AbortIfRequested()) return;
    if (attempt >= maxAttempts) return OnFailed(EFailure::TooManyAttempts);
    const std::string filter = roomInfo->CreateSqlQuery(++attempt);
    JoinLog().LogDebug("Joining room! Sql-Query: {0}", filter);
    // The count is narrowed to 8 bits and must not exceed 255, as 256 would become 0.
    if (GetRoomClient().JoinRandomRoom(lobby, static_cast<std::uint8_t>(requiredPlayerCount), filter)) {
        return AwaitAnswer("Photon Join Timeout!");
    }
    if (!GetRoomClient().IsConnectedAndReady()) {
        JoinLog().LogWarning("Cannot join room! No connection to photon.");
        return OnFailed(EFailure::NotConnected);
    }
    JoinLog().LogWarning("Cannot join room! Starting JoinAttempt {0}/{1}", attempt, maxAttempts);
    StartNextAttempt();
}

// Also follows a refused request and, through OnLeftRoom, an empty room. The time is checked
// before the pause: with 0.1 s left, one more attempt still starts 0.2 s later. Running out of
// time is reported as TooManyAttempts, the same as running out of attempts.
void Matchmaking_JoinTask::StartNextAttempt() {
    OnAnswer();
    if (AbortIfRequested()) return;
    const float timeLeft = roomInfo->GetMatchmakingTimeLeft();
    if (timeLeft <= 0) {
        JoinLog().LogWarning("Join attempt failed, matchmaking time exceeded!");
        return OnFailed(EFailure::TooManyAttempts);
    }
    JoinLog().LogDebug("Attempting to join room with {0}s of matchmaking time remaining.", timeLeft);
    delayedCall.Start(joinDelay, [this] { Execute(); });
}

void Matchmaking_JoinTask::OnPhotonRandomJoinFailed(const sdk::RoomFailure& failure) {
    JoinLog().LogDebug("OnPhotonRandomJoinFailed - Start Retry! Message: {0}", failure.message);
    StartNextAttempt();
}

void Matchmaking_JoinTask::OnJoinedRoom() {
    const sdk::Room* const room = GetRoomClient().CurrentRoom();
    // A count of 1 is the local player alone. The task leaves the room, and OnLeftRoom then
    // continues the search.
    if (room && room->PlayerCount() == 1) {
        JoinLog().LogInfo("Joined empty room, leaving room!");
        GetRoomClient().LeaveRoom();
        return AwaitAnswer("Photon Leave Timeout!");
    }
    // Turned off before OnFinished, so that aborting is already ruled out when the owner learns of
    // the room.
    IsAbortable.SetValue(false);
    OnFinished();
}

Matchmaking_FriendJoinTask::Matchmaking_FriendJoinTask(std::shared_ptr<AbstractRoomInfo> roomInfo,
                                                       int requiredPlayerCount, std::string lobby)
    : Matchmaking_JoinTask(std::move(roomInfo), requiredPlayerCount, std::move(lobby),
                           engine::SimpleName<Matchmaking_FriendJoinTask>()) {}

// Reached for both kinds of failed join, since the base forwards OnPhotonJoinRoomFailed here.
// Failures of attempts 1 to 9 are retried; at attempt 10, 10 % 10 is 0 and the round ends. The
// counter goes on, so a further Execute would begin with attempt 11 and have ten more.
void Matchmaking_FriendJoinTask::OnPhotonRandomJoinFailed(const sdk::RoomFailure& failure) {
    JoinLog().LogDebug("OnPhotonJoinRoomFailed - Start Retry! Message: {0}", failure.message);
    if (Attempt() % attemptsPerRound == 0) return OnFailed(EFailure::TooManyAttempts);
    Matchmaking_JoinTask::OnPhotonRandomJoinFailed(failure);
}

Matchmaking_CreateRoomTask::Matchmaking_CreateRoomTask(std::shared_ptr<AbstractRoomInfo> roomInfo, std::string lobby,
                                                       bool hiddenRoom)
    : Matchmaking_RoomTask(engine::SimpleName<Matchmaking_CreateRoomTask>()),
      roomInfo(std::move(roomInfo)),
      lobby(std::move(lobby)),
      hiddenRoom(hiddenRoom) {}

void Matchmaking_CreateRoomTask::Execute() {
    if (AbortIfRequested()) return;
    if (attempt >= maxAttempts) return OnFailed(EFailure::TooManyAttempts);
    ++attempt;
    CreateLog().LogDebug("Creating room!");
    sdk::RoomOptions options = roomInfo->CreateRoomOptions();
    // Replaces whatever visibility the room info has chosen.
    options.isVisible = options.isOpen = !hiddenRoom;
    if (GetRoomClient().CreateRoom(lobby, std::move(options))) {
        return AwaitAnswer("Photon Create Room Timeout, Disconnecting from Photon!");
    }
    CreateLog().LogWarning("Cannot create room! Connection lost?");
    // While the client is still connected, another attempt follows after createDelay, up to
    // maxAttempts. Without a connection, a retry would be useless.
    GetRoomClient().IsConnectedAndReady() ? RetryLater() : OnFailed(EFailure::NotConnected);
}

void Matchmaking_CreateRoomTask::RetryLater() {
    OnAnswer();
    delayedCall.Start(createDelay, [this] { Execute(); });
}

// The room exists, but the task finishes only once OnJoinedRoom reports that the player is in it.
void Matchmaking_CreateRoomTask::OnCreatedRoom() {
    CreateLog().LogDebug("OnCreatedRoom");
    OnAnswer();
    AbortIfRequested();
}

void Matchmaking_CreateRoomTask::OnPhotonCreateRoomFailed(const sdk::RoomFailure&) {
    CreateLog().LogWarning("OnPhotonCreateRoomFailed");
    RetryLater();
}

void Matchmaking_CreateRoomTask::OnJoinedRoom() {
    CreateLog().LogDebug("OnJoinedRoom");
    if (!AbortIfRequested()) OnFinished();
}

void Matchmaking_CreateRoomTask::OnLeftRoom() {
    if (!AbortIfRequested()) OnFailed(EFailure::Error);
}

void Matchmaking_LeaveRoomTask::Execute() {
    GetRoomClient().LeaveRoom() ? AwaitAnswer("Photon Leave Timeout!") : OnFailed(EFailure::NotConnected);
}

}
