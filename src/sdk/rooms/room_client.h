#pragma once

#include <memory>
#include <string>

#include "engine/callback.h"
#include "sdk/rooms/link.h"
#include "sdk/rooms/room.h"

// The game's connection to the room server; backend::GetRoomClient() in backend/links.h gives the world's one.
//
// An operation returns whether it was accepted. The listeners are told its result at the start of a later frame, even
// while a scene is loading. They are called in this order:
//
//     Connect          OnConnected, OnConnectedToMaster    or OnFailedToConnect, OnDisconnected
//     CreateRoom       OnCreatedRoom, OnJoinedRoom         or OnCreateRoomFailed
//     JoinRandomRoom   OnJoinedRoom                        or OnRandomJoinFailed
//     Rejoin           OnConnected, OnJoinedRoom           or OnConnected, OnJoinRoomFailed (the client is then Ready)
//     LeaveRoom        OnLeftRoom, OnConnectedToMaster
//     Disconnect       OnDisconnected, and nothing else after the call
//     a broken link    OnConnectionFail, OnDisconnected
namespace quintara::sdk {

enum class EClientState { Disconnected, Connecting, Ready, Joining, InRoom, Leaving, Disconnecting };

enum class EDisconnectCause { ServerNotReachable, Refused, Timeout, ClosedByServer };

// An exception in a listener is logged, and the others are still called. A listener that has ended is skipped.
class IRoomListener : public virtual engine::Living {
public:
    virtual void OnConnected() {}
    virtual void OnConnectedToMaster() {}  // the client is Ready to join or create a room
    virtual void OnFailedToConnect(EDisconnectCause) {}
    virtual void OnConnectionFail(EDisconnectCause) {}
    virtual void OnDisconnected() {}
    virtual void OnJoinedLobby() {}  // these two are only called with `autoJoinLobby`
    virtual void OnLeftLobby() {}

    virtual void OnCreatedRoom() {}
    virtual void OnJoinedRoom() {}
    virtual void OnLeftRoom() {}
    virtual void OnCreateRoomFailed(const RoomFailure&) {}
    virtual void OnRandomJoinFailed(const RoomFailure&) {}
    virtual void OnJoinRoomFailed(const RoomFailure&) {}

    virtual void OnPlayerConnected(const RoomPlayer&) {}
    virtual void OnPlayerDisconnected(const RoomPlayer&) {}  // called when the player's seat is no longer reserved
    virtual void OnMasterClientSwitched(const RoomPlayer&) {}
    virtual void OnRoomPropertiesChanged(const Properties& /*changed*/) {}  // changed by another player
    virtual void OnPlayerPropertiesChanged(const RoomPlayer&, const Properties& /*changed*/) {}
    virtual void OnEvent(const RoomEvent&) {}
};

enum class EConnectionProtocol { Udp = 0, Tcp = 1, WebSocket = 4, WebSocketSecure = 5 };
enum class EClientLogLevel { ErrorsOnly, Informational, Full };
enum class ENetworkLogLevel { Off, Error, Warning, Info, All };

// The client logs its states from Informational on, and lost connections from Error on. The protocol, the timeout and
// the statistics are only stored.
struct RoomClientSettings {
    EConnectionProtocol protocol = EConnectionProtocol::Udp;
    EClientLogLevel logLevel = EClientLogLevel::ErrorsOnly;
    ENetworkLogLevel networkLogging = ENetworkLogLevel::Off;
    float backgroundTimeout = 60;
    bool hasNetworkStatistics = false;
    bool autoJoinLobby = false;  // if true, a client that is `Ready` counts as being in the lobby
};

class IRoomClient {
public:
    virtual ~IRoomClient() = default;

    // Calls each listener once, even if it was added several times.
    virtual void AddListener(IRoomListener& listener) = 0;
    virtual void RemoveListener(IRoomListener& listener) = 0;

    virtual EClientState State() const = 0;
    bool IsConnected() const { return State() >= EClientState::Ready && State() <= EClientState::Leaving; }
    bool IsConnecting() const { return State() == EClientState::Connecting; }
    bool IsConnectedAndReady() const { return State() == EClientState::Ready || IsInRoom(); }
    bool IsInLobby() const { return settings.autoJoinLobby && State() == EClientState::Ready; }
    bool IsInRoom() const { return State() == EClientState::InRoom; }
    bool IsMasterClient() const { return IsInRoom() && CurrentRoom()->masterActor == LocalPlayer().actorNumber; }
    virtual const Room* CurrentRoom() const = 0;  // null unless `InRoom`; don't keep the pointer
    virtual const RoomPlayer& LocalPlayer() const = 0;
    virtual int RoundTripTime() const = 0;  // milliseconds, smoothed
    virtual int RoundTripTimeVariance() const = 0;

    // Connect and Rejoin are only accepted while Disconnected. Players with different game versions never meet. Rejoin
    // asks for the player's seat in the last room. It tries to connect four times a second until the server answers or
    // Disconnect is called.
    virtual bool Connect(std::string gameVersion) = 0;
    virtual bool Rejoin() = 0;
    // The client counts as disconnected at once; false if no further `OnDisconnected` will follow.
    virtual bool Disconnect() = 0;

    // Both are accepted only while Ready. The filter's language is described in server/rooms/filter.h.
    virtual bool JoinRandomRoom(std::string lobby, std::uint8_t maxPlayers, std::string filter) = 0;
    virtual bool CreateRoom(std::string lobby, RoomOptions options) = 0;
    virtual bool LeaveRoom() = 0;  // `CurrentRoom` is null at once; the seat is reserved for the room's `playerTtl`

    // These change the local copy at once. Properties are merged, and a null value removes its key. The local player
    // can also be changed outside of a room; the changes are sent when he joins one.
    virtual bool SetRoomVisible(bool isVisible) = 0;
    virtual bool SetRoomOpen(bool isOpen) = 0;
    virtual bool SetRoomProperties(Properties changed) = 0;
    virtual bool SetPlayerProperties(Properties changed) = 0;
    virtual bool SetNickName(std::string name) = 0;

    virtual bool RaiseEvent(std::uint8_t code, AnyValue content, RaiseEventOptions options = {}) = 0;

    // Sends a call to the other members. The room stores it, and sends it to everybody who joins or rejoins later.
    virtual bool Call(int receiver, std::string method, std::vector<AnyValue> arguments) = 0;
    // Calls wait, in order, until there is a listener for their receiver or the client leaves the room. A new listener
    // replaces the previous one; null removes it.
    virtual void ListenToCalls(int receiver, engine::Callback<const RoomCall&> listener) = 0;

    RoomClientSettings settings;
};

std::unique_ptr<IRoomClient> MakeRoomClient(Dialer dial);

}
