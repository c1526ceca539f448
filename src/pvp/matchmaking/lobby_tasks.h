#pragma once

#include <memory>
#include <string>

#include "pvp/connection/photon_task.h"

// Tasks that connect the client to the master server, and then bring it into a room.
namespace quintara::pvp {

class AbstractRoomInfo;

// Finishes when the client is on the master server, or at once if it is already connected.
class Matchmaking_ConnectTask : public PhotonTask {
public:
    Matchmaking_ConnectTask(std::string photonVersion, int photonViewId);
    using PhotonTask::Execute;

    int maxAttempts = 5;
    float connectTimeout = 15, connectDelay = 1;

private:
    void Execute() override;
    void OnConnectRefused();
    void ArmTimeout();
    void RetryLater();
    void CheckAccount();

    void OnConnectedToPhoton() override;
    void OnConnectedToMaster() override;
    void OnFailedToConnectToPhoton(sdk::EDisconnectCause cause) override;
    void OnConnectionFail(sdk::EDisconnectCause cause) override;
    void OnDisconnectedFromPhoton() override;

    const std::string photonVersion;
    const int photonViewId;
    int attempt = 0;
    bool willRetry = false;  // if true, a disconnect doesn't fail the task
};

// The base of tasks that begin on the master server or in a room. They fail when the connection is lost.
class Matchmaking_RoomTask : public PhotonTask {
public:
    using PhotonTask::Execute;
    using PhotonTask::PhotonTask;

    float operationTimeout = 7;

protected:
    void AwaitAnswer(std::string_view timeoutWarning);
    void OnAnswer();
    void OnDisconnectedFromPhoton() override;
};

// Tries to join a room that matches the filter, until the search time is over. Finishes in a room that has another
// player.
class Matchmaking_JoinTask : public Matchmaking_RoomTask {
public:
    Matchmaking_JoinTask(std::shared_ptr<AbstractRoomInfo> roomInfo, int requiredPlayerCount, std::string lobby,
                         std::string_view className = engine::SimpleName<Matchmaking_JoinTask>());
    using PhotonTask::Execute;

    int Attempt() const { return attempt; }

    int maxAttempts = 777;

protected:
    void OnPhotonRandomJoinFailed(const sdk::RoomFailure& failure) override;

private:
    void Execute() override;
    void StartNextAttempt();
    void OnPhotonJoinRoomFailed(const sdk::RoomFailure& failure) override { OnPhotonRandomJoinFailed(failure); }
    void OnJoinedRoom() override;
    void OnLeftRoom() override { StartNextAttempt(); }

    const std::shared_ptr<AbstractRoomInfo> roomInfo;
    const int requiredPlayerCount;
    const std::string lobby;
    int attempt = 0;
};

// Gives up after ten attempts, so that its owner can switch between joining and creating a room.
class Matchmaking_FriendJoinTask : public Matchmaking_JoinTask {
public:
    static constexpr int attemptsPerRound = 10;

    Matchmaking_FriendJoinTask(std::shared_ptr<AbstractRoomInfo> roomInfo, int requiredPlayerCount, std::string lobby);

private:
    void OnPhotonRandomJoinFailed(const sdk::RoomFailure& failure) override;
};

// Finishes in the new room. Other players can't find or join a hidden room.
class Matchmaking_CreateRoomTask : public Matchmaking_RoomTask {
public:
    Matchmaking_CreateRoomTask(std::shared_ptr<AbstractRoomInfo> roomInfo, std::string lobby, bool hiddenRoom);
    using PhotonTask::Execute;

    int maxAttempts = 5;
    float createDelay = 1;

private:
    void Execute() override;
    void RetryLater();
    void OnCreatedRoom() override;
    void OnPhotonCreateRoomFailed(const sdk::RoomFailure& failure) override;
    void OnJoinedRoom() override;
    void OnLeftRoom() override;

    const std::shared_ptr<AbstractRoomInfo> roomInfo;
    const std::string lobby;
    const bool hiddenRoom;
    int attempt = 0;
};

// Leaves the room, and finishes on the master server. This is needed before joining or creating another room.
class Matchmaking_LeaveRoomTask : public Matchmaking_RoomTask {
public:
    Matchmaking_LeaveRoomTask() : Matchmaking_RoomTask(engine::SimpleName<Matchmaking_LeaveRoomTask>()) {}
    using PhotonTask::Execute;

private:
    void Execute() override;
    void OnConnectedToMaster() override { OnFinished(); }
};

}
