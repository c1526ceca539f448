#pragma once

#include <memory>
#include <string>

#include "pvp/connection/photon_task.h"
#include "pvp/matchmaking/matchmaking_controller.h"

// Tasks that request a match from the room's plugin. Its events are in backend/shared/room_events.h.
namespace quintara::pvp {

class AbstractRoomInfo;

// Sends a request, and finishes with the players of the plugin's answer. Dispatches `SetMatchIdSignal` with the match
// id.
class Matchmaking_RequestTask : public PhotonTask {
public:
    using PhotonTask::Execute;
    const MatchPlayers& MatchPlayerProfiles() const { return matchPlayerProfiles; }

protected:
    Matchmaking_RequestTask(std::string_view className, int requiredPlayerCount,
                            std::shared_ptr<AbstractRoomInfo> roomInfo);

    virtual void OnMatchDataReceived() { OnFinished(); }
    void RaiseRequest(std::uint8_t code, const match::BotConfig* bot = nullptr) const;
    void AwaitPlugin();
    void OnRoomFilled();

    void OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) override;
    void OnPhotonPlayerConnected(const sdk::RoomPlayer&) override;
    void OnPhotonPlayerDisconnected(const sdk::RoomPlayer&) override;
    void OnDisconnectedFromPhoton() override;
    void OnConnectionFail(sdk::EDisconnectCause cause) override;

    const int requiredPlayerCount;
    const std::shared_ptr<AbstractRoomInfo> roomInfo;

private:
    bool ReadMatchData(const EventContent& content);

    MatchPlayers matchPlayerProfiles;
};

// Begins in a room. While the room has free seats, the task waits for players and can be aborted. If nobody joins, it
// leaves the room and fails with `NotEnoughPlayers`.
class Matchmaking_RequestPvPMatchTask : public Matchmaking_RequestTask {
public:
    Matchmaking_RequestPvPMatchTask(int requiredPlayerCount, std::shared_ptr<AbstractRoomInfo> roomInfo,
                                    std::string_view className = engine::SimpleName<Matchmaking_RequestPvPMatchTask>())
        : Matchmaking_RequestTask(className, requiredPlayerCount, std::move(roomInfo)) {}
    using PhotonTask::Execute;

    void Abort(EMatchmakingAbortedReason reason) override;  // by disconnecting

    float waitForPlayerTimeout = 5;  // in seconds; longer if the search has more time left

protected:
    virtual float WaitingTime() const;
    virtual void SendRequest() const;
    virtual void OnNoUserJoinedRoom();
    void LeaveRoom();

private:
    void Execute() override;
    void OnLeftRoom() override;
    void OnConnectedToMaster() override;
    void OnMatchDataReceived() override;
};

// Asks the plugin before it leaves an empty room, because a friend may be joining at that moment.
class Matchmaking_RequestFriendMatchTask : public Matchmaking_RequestPvPMatchTask {
public:
    Matchmaking_RequestFriendMatchTask(int requiredPlayerCount, std::shared_ptr<AbstractRoomInfo> roomInfo)
        : Matchmaking_RequestPvPMatchTask(requiredPlayerCount, std::move(roomInfo),
                                          engine::SimpleName<Matchmaking_RequestFriendMatchTask>()) {}

private:
    float WaitingTime() const override { return waitForPlayerTimeout; }
    void SendRequest() const override;
    void OnNoUserJoinedRoom() override;
    void OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) override;
    void OnDisconnectedFromPhoton() override;
};

// Creates a hidden room unless the client is already in a room. The plugin's answer contains only the human player.
class Matchmaking_RequestBotMatch : public Matchmaking_RequestTask {
public:
    Matchmaking_RequestBotMatch(int requiredPlayerCount, std::shared_ptr<AbstractRoomInfo> roomInfo, std::string lobby,
                                std::shared_ptr<const match::BotConfig> matchBotInfo,
                                std::string_view className = engine::SimpleName<Matchmaking_RequestBotMatch>());
    using PhotonTask::Execute;

protected:
    virtual void RequestInRoom(int playerCount);

    const std::shared_ptr<const match::BotConfig> matchBotInfo;

private:
    void Execute() override;
    void OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) override;

    const std::string lobby;
};

class Matchmaking_RequestAreaBossTask : public Matchmaking_RequestBotMatch {
public:
    Matchmaking_RequestAreaBossTask(std::shared_ptr<AbstractRoomInfo> roomInfo, std::string lobby,
                                    std::shared_ptr<const match::BotConfig> matchBotInfo)
        : Matchmaking_RequestBotMatch(2, std::move(roomInfo), std::move(lobby), std::move(matchBotInfo),
                                      engine::SimpleName<Matchmaking_RequestAreaBossTask>()) {}

private:
    void RequestInRoom(int playerCount) override;
    void OnPhotonPlayerConnected(const sdk::RoomPlayer&) override {}
    void OnPhotonPlayerDisconnected(const sdk::RoomPlayer&) override {}
};

}
