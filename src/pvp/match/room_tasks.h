#pragma once

#include <memory>
#include <string>

#include "match/modes/game_mode.h"
#include "pvp/connection/photon_task.h"

namespace quintara::match {
class BotDefinition;
}
namespace quintara::player {
class IPlayerProfile;
}

// The tasks that act on the match's room once matchmaking is over.
namespace quintara::pvp {

// Tells the plugin the chosen deck, and writes the decks that it answers into the players. If the room is lost on the
// way, the match moves to a room of its own: the players are then the local one and 777, who has a bot's deck.
class Match_SelectDeckTask : public PhotonTask {
public:
    using Players = match::IMatchParticipantCreator::PlayerData;

    // The opponent and the players may both be null; a room that is lost then fails the task.
    Match_SelectDeckTask(int selectedDeckIndex, std::shared_ptr<const player::IPlayerProfile> opponentProfile,
                         std::shared_ptr<const match::GameMode> gameMode, std::shared_ptr<Players> players);
    using PhotonTask::Execute;

private:
    void Execute() override;
    void OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) override;
    void OnPhotonPlayerDisconnected(const sdk::RoomPlayer&) override;
    void OnDisconnectedFromPhoton() override;
    void OnConnectionFail(sdk::EDisconnectCause cause) override;
    void OnConnectedToMaster() override;
    void ApplyDecks(const EventContent& content);
    void OnBotRoomReady(const match::BotConfig& bot);

    const int selectedDeckIndex;
    const std::shared_ptr<const player::IPlayerProfile> opponentProfile;
    const std::shared_ptr<const match::GameMode> gameMode;
    const std::shared_ptr<Players> players;
    int ownActorNumber = sdk::noActor;  // in the room that was asked last
};

// Takes the seat in the last room again, within the match type's reconnection time.
class Match_RejoinTask : public PhotonTask {
public:
    explicit Match_RejoinTask(match::EMatchTypes matchType);
    using PhotonTask::Execute;

private:
    void Execute() override;
    void OnJoinedRoom() override { OnFinished(); }
    void OnPhotonJoinRoomFailed(const sdk::RoomFailure& failure) override;
    void OnPhotonRandomJoinFailed(const sdk::RoomFailure&) override { GiveUp(); }
    void OnFailedToConnectToPhoton(sdk::EDisconnectCause) override { OnFailed(EMatchmakingFailedReason::Error); }
    void OnConnectionFail(sdk::EDisconnectCause) override { OnFailed(EMatchmakingFailedReason::Error); }
    void OnDisconnectedFromPhoton() override { OnFailed(EMatchmakingFailedReason::Disconnected); }
    void GiveUp();

    const float reconnectionTime;
};

// Does nothing, and runs until it is cancelled. Match_RejoinTask is what brings a match back.
class Match_ReconnectTask : public PhotonTask {
public:
    Match_ReconnectTask() : PhotonTask("Match_ReconnectTask") {}
    using PhotonTask::Execute;

private:
    void Execute() override {}
};

// Moves a running match into a room of its own, with a bot in the place of the player. The owner must cancel this task
// and the next one before the match ends, because they refer to its players.
class Match_GetOwnRoomTask : public PhotonTask {
public:
    Match_GetOwnRoomTask(std::shared_ptr<const match::GameMode> gameMode, match::QuintaraPlayer& playerToReplace,
                         const match::BotDefinition& bot);
    using PhotonTask::Execute;

private:
    void Execute() override;
    void OnLeftRoom() override;
    void OnConnectedToMaster() override;
    void OnDisconnectedFromPhoton() override;
    void CreateRoom();
    void OnBotRoomReady();

    const std::shared_ptr<const match::GameMode> gameMode;
    match::QuintaraPlayer& playerToReplace;
    const match::BotDefinition& bot;
};

// Lets a bot play for a player who has left the room, and gets the id of the match that goes on against it.
class Match_ReplacePlayerWithBotTask : public PhotonTask {
public:
    Match_ReplacePlayerWithBotTask(match::QuintaraPlayer& player, const match::BotDefinition& bot);
    using PhotonTask::Execute;
    void Abort(EMatchmakingAbortedReason reason) override;  // reports at once

private:
    void Execute() override;
    void OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) override;
    void OnDisconnectedFromPhoton() override { OnFinished(); }  // the bot plays already; the owner sees to the link

    match::QuintaraPlayer& player;
    const match::BotDefinition& bot;
};

// Ends whatever the client is doing, and finishes when it accepts a new connection.
class Match_DisconnectTask : public PhotonTask {
public:
    Match_DisconnectTask() : PhotonTask("Match_DisconnectTask") {}

private:
    void Execute() override;
    void OnDisconnectedFromPhoton() override { OnFinished(); }
};

// Reports the result to the plugin.
class Match_FinishMatchTask : public PhotonTask {
public:
    explicit Match_FinishMatchTask(match::MatchResultVO result);
    using PhotonTask::Execute;

    const std::string& MatchId() const { return matchId; }  // under which the result was entered

private:
    void Execute() override;
    void OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) override;
    void OnDisconnectedFromPhoton() override { OnFailed(EMatchmakingFailedReason::NotConnected); }

    const match::MatchResultVO result;
    std::string matchId;
};

}
