/*
 * Asks the plugin of a room for a match and turns its answer into player profiles. Execute checks
 * the connection and raises a request event; from then on, callbacks drive the task: OnPhotonEvent
 * reads the match data and finishes, while departures, lost connections and timeouts make it fail.
 * One timer serves both the wait for players and the wait for the plugin. An abort is first only
 * requested, and callbacks such as OnDisconnectedFromPhoton complete it through AbortIfRequested
 * before they report a failure.
 */
#include "pvp/matchmaking/request_tasks.h"

#include <algorithm>

#include "backend/answers/match_parser.h"
#include "backend/shared/room_events.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/codec.h"
#include "match/bots/bot_participants.h"
#include "player/game_state.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/matchmaking/lobby_tasks.h"
#include "pvp/matchmaking/room_infos.h"

namespace quintara::pvp {

namespace RoomEvents = backend::RoomEvents;
using backend::GetRoomClient;
using EFailure = EMatchmakingFailedReason;

namespace {

constexpr float pluginTimeout = 15;

auto& RequestLog() { return core::Logger<Matchmaking_RequestTask>(); }

int PlayersInRoom() {
    const sdk::Room* const room = GetRoomClient().CurrentRoom();
    return room ? room->PlayerCount() : 0;
}

// Both flags are needed: visibility decides whether the lobby lists the room, and openness whether
// anyone can still join it.
void SetRoomPublic(bool isPublic) {
    GetRoomClient().SetRoomVisible(isPublic);
    GetRoomClient().SetRoomOpen(isPublic);
}

}

Matchmaking_RequestTask::Matchmaking_RequestTask(std::string_view className, int requiredPlayerCount,
                                                 std::shared_ptr<AbstractRoomInfo> roomInfo)
    : PhotonTask(className),
      requiredPlayerCount(requiredPlayerCount),
      roomInfo(std::move(roomInfo)) {}

void Matchmaking_RequestTask::RaiseRequest(std::uint8_t code, const match::BotConfig* bot) const {
    const player::User& user = player::LocalUser();
    backend::MatchRequest request{.playerId = user.playerId.id, .heroId = user.ActiveHero().Definition().Id()};
    // Without a bot the field stays unset, so the same request type serves PvP and bot matches.
    if (bot) request.bot = engine::ToJson(backend::NetworkParser::ParseMatchBotInfo(*bot));
    PhotonGameObject::Instance().RaiseEvent(code, request.ToObject());
}

// The player can't cancel this wait, so it needs a timeout in case the plugin never answers.
void Matchmaking_RequestTask::AwaitPlugin() {
    timeout.Start(pluginTimeout, [this] {
        RequestLog().LogWarning("The room did not answer the match request!");
        GetRoomClient().LeaveRoom();
        OnFailed(EFailure::Timeout);
    });
}

// From here on the plugin may create the match, so the player can no longer abort, and closing the
// room keeps out surplus players.
void Matchmaking_RequestTask::OnRoomFilled() {
    IsAbortable.SetValue(false);
    SetRoomPublic(false);
    AwaitPlugin();
}

void Matchmaking_RequestTask::OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) {
    RequestLog().LogInfo("EventCode: {0}, senderId: {1}, content: {2}", code, senderId, ToLogText(content));
    if (code == RoomEvents::error) {
        RequestLog().LogError("Photon Error: {0}", ToLogText(content));
        return OnFailed(EFailure::Error);
    }
    // Ignores match data that arrives while the client is leaving the room.
    if (code != RoomEvents::matchData || !GetRoomClient().IsInRoom()) return;
    // OnMatchDataReceived is virtual: the PvP task uses it to check the number of players before
    // it finishes.
    ReadMatchData(content) ? OnMatchDataReceived() : OnFailed(EFailure::Error);
}

// The try block covers the whole function, so any standard exception from parsing becomes `false`
// and the caller fails the task.
bool Matchmaking_RequestTask::ReadMatchData(const EventContent& content) try {
    const std::string* const json = TextOf(content);
    backend::BackendMatchUserData record;
    engine::FromJson(record, json ? *json : "");
    // A repeated answer replaces the earlier players instead of adding to them.
    matchPlayerProfiles.clear();
    for (auto& [actorNumber, data] : backend::NetworkParser::ParseBackendMatchUserData(record)) {
        matchPlayerProfiles.emplace_back(actorNumber, std::make_shared<player::MatchPlayerData>(std::move(data)));
    }
    // Comes after the parsing, so unreadable data never announces a match id. The PvP task can
    // still fail afterwards if players are missing.
    core::GlobalContext::GetSignal<match::SetMatchIdSignal>().Dispatch(record.matchId);
    return true;
} catch (const std::exception& exception) {
    RequestLog().LogError("The match data cannot be read: {0}", exception.what());
    return false;
}

// The count includes the local player. With two required, the first arrival fills the room; below
// the required number the task goes on waiting.
void Matchmaking_RequestTask::OnPhotonPlayerConnected(const sdk::RoomPlayer&) {
    if (PlayersInRoom() > requiredPlayerCount) return OnFailed(EFailure::TooManyPlayers);
    if (PlayersInRoom() == requiredPlayerCount) OnRoomFilled();
}

void Matchmaking_RequestTask::OnPhotonPlayerDisconnected(const sdk::RoomPlayer&) {
    RequestLog().LogInfo("[Matchmaking] OnPhotonPlayerDisconnected");
    OnFailed(EFailure::OtherPlayerDisconnected);
}

// Abort disconnects on purpose in the PvP task, so a disconnect counts as an error only if no
// abort was requested.
void Matchmaking_RequestTask::OnDisconnectedFromPhoton() {
    if (AbortIfRequested()) return;
    RequestLog().LogWarning("Photon Error: {0}", "OnDisconnectedFromPhoton");
    OnFailed(EFailure::Error);
}

void Matchmaking_RequestTask::OnConnectionFail(sdk::EDisconnectCause cause) {
    if (AbortIfRequested()) return;
    RequestLog().LogError("Photon Error: {0}", cause);
    OnFailed(EFailure::Error);
}

// In a match for two, the first client finds one player, opens the room and waits, while the
// second finds two and closes it at once. Both send a request, because each request carries only
// the sender's own id and hero.
void Matchmaking_RequestPvPMatchTask::Execute() {
    if (!GetRoomClient().IsConnectedAndReady()) return OnFailed(EFailure::NotConnected);
    if (!GetRoomClient().IsInRoom()) return OnFailed(EFailure::NotInRoom);
    if (PlayersInRoom() > requiredPlayerCount) return OnFailed(EFailure::TooManyPlayers);
    if (PlayersInRoom() == requiredPlayerCount) {
        OnRoomFilled();
    } else {
        SetRoomPublic(true);
        timeout.Start(WaitingTime(), [this] {
            RequestLog().LogDebug("[Matchmaking] OnNoUserJoinedRoom!");
            if (!AbortIfRequested()) OnNoUserJoinedRoom();
        });
    }
    SendRequest();
}

float Matchmaking_RequestPvPMatchTask::WaitingTime() const {
    // With 5 seconds of its own, the task waits 12 if the search has 12 left, and still 5 if the
    // search is 3 seconds over its limit. A search without a limit reports the largest float, so
    // this wait practically never runs out.
    return std::max(waitForPlayerTimeout, roomInfo->GetMatchmakingTimeLeft());
}

void Matchmaking_RequestPvPMatchTask::SendRequest() const {
    RequestLog().LogDebug("[Matchmaking] Sending Player Id!");
    RaiseRequest(RoomEvents::pvpMatchRequest);
}

void Matchmaking_RequestPvPMatchTask::OnNoUserJoinedRoom() {
    RequestLog().LogDebug("Leaving Room now!");
    LeaveRoom();
}

// Leaving is asynchronous: the task ends in OnConnectedToMaster, once the client is back on the
// master server. AwaitPlugin limits that wait too.
void Matchmaking_RequestPvPMatchTask::LeaveRoom() {
    GetRoomClient().LeaveRoom();
    AwaitPlugin();
}

void Matchmaking_RequestPvPMatchTask::OnLeftRoom() { RequestLog().LogDebug("OnLeftRoom"); }

void Matchmaking_RequestPvPMatchTask::OnConnectedToMaster() {
    if (!AbortIfRequested()) OnFailed(EFailure::NotEnoughPlayers);
}

void Matchmaking_RequestPvPMatchTask::OnMatchDataReceived() {
    // ReadMatchData has just filled the profiles. If two players are required and the answer has
    // only one, the task fails although the data was readable.
    std::ssize(MatchPlayerProfiles()) == requiredPlayerCount ? OnFinished() : OnFailed(EFailure::NotEnoughPlayers);
}

void Matchmaking_RequestPvPMatchTask::Abort(EMatchmakingAbortedReason reason) {
    PhotonTask::Abort(reason);
    // If the base class did not accept the request, the timer and the connection must stay as they
    // are.
    if (!RequestedAbort()) return;
    timeout.Stop();
    // Normally OnDisconnectedFromPhoton completes the abort. If Disconnect returns false, it is
    // completed here instead.
    if (!GetRoomClient().Disconnect()) AbortIfRequested();
}

void Matchmaking_RequestFriendMatchTask::SendRequest() const { RaiseRequest(RoomEvents::friendMatchRequest); }

// Closes the room before asking, so that nobody new can join while the plugin decides. The answer
// is either `nobodyCame`, which permits leaving, or the match data if a friend made it in time.
void Matchmaking_RequestFriendMatchTask::OnNoUserJoinedRoom() {
    SetRoomPublic(false);
    AwaitPlugin();
    RaiseRequest(RoomEvents::nobodyCame);
}

void Matchmaking_RequestFriendMatchTask::OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) {
    // The base ignores `nobodyCame`, so the code below handles it alone.
    Matchmaking_RequestPvPMatchTask::OnPhotonEvent(code, content, senderId);
    if (code != RoomEvents::nobodyCame) return;
    RequestLog().LogInfo("Leaving room allowed!");
    LeaveRoom();
}

void Matchmaking_RequestFriendMatchTask::OnDisconnectedFromPhoton() {
    if (AbortIfRequested()) return;
    RequestLog().LogWarning("[Matchmaking] OnDisconnectedFromPhoton");
    OnFailed(EFailure::Error);
}

Matchmaking_RequestBotMatch::Matchmaking_RequestBotMatch(int requiredPlayerCount,
                                                         std::shared_ptr<AbstractRoomInfo> roomInfo, std::string lobby,
                                                         std::shared_ptr<const match::BotConfig> matchBotInfo,
                                                         std::string_view className)
    : Matchmaking_RequestTask(className, requiredPlayerCount, std::move(roomInfo)),
      matchBotInfo(std::move(matchBotInfo)),
      lobby(std::move(lobby)) {}

// Runs twice if there is no room yet: the first pass creates one, and the second finds itself in
// it and sends the request.
void Matchmaking_RequestBotMatch::Execute() {
    if (AbortIfRequested()) return RequestLog().LogDebug("PvE Request: RequestedAbort");
    if (!GetRoomClient().IsConnectedAndReady()) return OnFailed(EFailure::NotConnected);
    if (GetRoomClient().IsInRoom()) {
        SetRoomPublic(false);
        AwaitPlugin();
        return RequestInRoom(PlayersInRoom());
    }
    // The inner task handles the callbacks while the room is created. Listening resumes before the
    // second pass, so that the plugin's answer is not missed.
    StopListener();
    ExecuteInner(std::make_shared<Matchmaking_CreateRoomTask>(roomInfo, lobby, true), engine::Bind(this, [this] {
                     Listen();
                     Execute();
                 }));
}

// With two required, one player gets a bot, two wait for the match data without a bot request, and
// three are an error.
void Matchmaking_RequestBotMatch::RequestInRoom(int playerCount) {
    if (playerCount > requiredPlayerCount) return OnFailed(EFailure::TooManyPlayers);
    if (playerCount < requiredPlayerCount) return RaiseRequest(RoomEvents::botMatchRequest, matchBotInfo.get());
    RequestLog().LogInfo("Enough Players for PvP");
    OnRoomFilled();
}

void Matchmaking_RequestBotMatch::OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) {
    // A requested abort takes precedence over the plugin's answer, so match data that arrives
    // after it is dropped.
    if (AbortIfRequested()) return RequestLog().LogDebug("PvE Request: RequestedAbort");
    Matchmaking_RequestTask::OnPhotonEvent(code, content, senderId);
}

void Matchmaking_RequestAreaBossTask::RequestInRoom(int playerCount) {
    // The boss takes the second of the two places, so a second human is already one too many.
    if (playerCount >= requiredPlayerCount) return OnFailed(EFailure::TooManyPlayers);
    RaiseRequest(RoomEvents::bossMatchRequest, matchBotInfo.get());
}

}
