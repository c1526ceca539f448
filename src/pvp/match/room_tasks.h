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

// Tasks for the match's room after matchmaking.
namespace quintara::pvp {

// Sends the chosen deck to the plugin, and writes the decks of its answer into the players' records. If the room is
// lost meanwhile, the match continues in a new room with the local player and player 777, who has a bot's deck.
class Match_SelectDeckTask : public PhotonTask {
public:
    using Players = match::IMatchParticipantCreator::PlayerData;

    // `opponentProfile` and `players` may be null. Then the task fails if the room is lost.
    Match_SelectDeckTask(int selectedDeckIndex, std::shared_ptr<const player::IPlayerProfile> opponentProfile,
                         std::shared_ptr<const match::GameMode> gameMode, std::shared_ptr<Players> players);
    using PhotonTask::Execute;

private:
    void Execute() override;
    void OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) override;
    void OnPhotonPlayerDisconnected(const sdk::RoomPlayer&) override;
    void OnDisconnectedFromPhoton() override;
    void OnConnectedToMaster() override;
    void ApplyDecks(const EventContent& content);
    void OnBotRoomReady(const match::BotConfig& bot);

    const int selectedDeckIndex;
    const std::shared_ptr<const player::IPlayerProfile> opponentProfile;
    const std::shared_ptr<const match::GameMode> gameMode;
    const std::shared_ptr<Players> players;
    int ownActorNumber = sdk::noActor;  // in the room of the last request
};

// Returns to the last room, within the reconnection time of the match type.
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

// Does nothing and runs until it is cancelled. To return to a match, use `Match_RejoinTask`.
class Match_ReconnectTask : public PhotonTask {
public:
    Match_ReconnectTask() : PhotonTask("Match_ReconnectTask") {}
    using PhotonTask::Execute;

private:
    void Execute() override {}
};

// Moves a running match into a new room, with a bot in place of the other player. The owner must cancel this task and
// the next one before the match ends, because they refer to its players.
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

// Lets a bot take over for a player who has left the room, and gets the id under which the match continues.
class Match_ReplacePlayerWithBotTask : public PhotonTask {
public:
    Match_ReplacePlayerWithBotTask(match::QuintaraPlayer& player, const match::BotDefinition& bot);
    using PhotonTask::Execute;
    void Abort(EMatchmakingAbortedReason reason) override;  // reports the abort at once

private:
    void Execute() override;
    void OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) override;
    // The bot is already playing; the owner handles the lost connection.
    void OnDisconnectedFromPhoton() override { OnFinished(); }

    match::QuintaraPlayer& player;
    const match::BotDefinition& bot;
};

// Closes the connection, and finishes when the client can connect again.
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

    const std::string& MatchId() const { return matchId; }  // the id under which the result was reported

private:
    void Execute() override;
    void OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) override;
    void OnDisconnectedFromPhoton() override { OnFailed(EMatchmakingFailedReason::NotConnected); }

    const match::MatchResultVO result;
    std::string matchId;
};

}
