#pragma once

#include "core/messaging/binding.h"
#include "engine/description.h"
#include "engine/signal.h"
#include "sdk/rooms/room_client.h"

// The room client's notifications as signals, and a coarse state that follows them. They work in any context that lists
// `PhotonCallbacksConfig`. Matchmaking and the match use `IPhotonListener` instead.
namespace quintara::pvp {

enum class EConnectionState { NotConnected, Lobby, Room };

class ConnectToLobbySignal : public engine::Signal<> {};
class ConnectionStateUpdatedSignal : public engine::Signal<EConnectionState> {};

class ConnectToPhotonFailedSignal : public engine::Signal<sdk::EDisconnectCause> {};
class ConnectionFailedSignal : public engine::Signal<sdk::EDisconnectCause> {};
class DisconnectedFromPhotonSignal : public engine::Signal<> {};
class JoinedLobbySignal : public engine::Signal<> {};
class LeftLobbySignal : public engine::Signal<> {};
class RoomCreatedSignal : public engine::Signal<> {};
class RoomCreationFailedSignal : public engine::Signal<int> {};  // this and the next two pass the error code
class RandomRoomJoinFailedSignal : public engine::Signal<int> {};
class RoomJoinFailedSignal : public engine::Signal<int> {};
class JoinedRoomSignal : public engine::Signal<> {};
class LeftRoomSignal : public engine::Signal<> {};
class PhotonPlayerConnectedSignal : public engine::Signal<const sdk::RoomPlayer&> {};
class PhotonPlayerDisconnectedSignal : public engine::Signal<const sdk::RoomPlayer&> {};
// Only the changed properties.
class CustomRoomPropertiesUpdatedSignal : public engine::Signal<const sdk::Properties&> {};
class CustomPlayerPropertiesUpdatedSignal : public engine::Signal<const sdk::RoomPlayer&, const sdk::Properties&> {};

class IConnectionModel : public core::IModel {
public:
    // These four ask the room client directly.
    bool IsConnected() const;  // connected and ready for operations
    bool IsConnecting() const;
    bool InLobby() const;
    bool InRoom() const;

    virtual EConnectionState ConnectionState() const = 0;
};

class PhotonCallbacksConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<PhotonCallbacksConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
