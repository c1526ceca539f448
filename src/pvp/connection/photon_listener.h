/*
 * Defines how room notifications and decrypted events reach the tasks and other listeners. The
 * notifications have empty bodies, so a listener overrides just those it needs.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "backend/shared/object_format.h"
#include "sdk/rooms/room_client.h"

namespace quintara::pvp {

using EventContent = std::optional<backend::PlainObject>;  // decrypted

// The result points into the content passed in, so it must not outlive that object or be taken
// from a temporary.
const std::string* TextOf(const EventContent& content);  // null if it is not a text
std::string ToLogText(const EventContent& content);

// The notifications of the room client that `PhotonGameObject` forwards. `sdk/rooms/room_client.h` describes their
// order.
class IPhotonListener : public virtual engine::Living {
public:
    virtual void OnConnectedToPhoton() {}
    virtual void OnLeftRoom() {}
    virtual void OnMasterClientSwitched(const sdk::RoomPlayer&) {}
    virtual void OnPhotonCreateRoomFailed(const sdk::RoomFailure&) {}
    virtual void OnPhotonJoinRoomFailed(const sdk::RoomFailure&) {}
    virtual void OnCreatedRoom() {}
    virtual void OnFailedToConnectToPhoton(sdk::EDisconnectCause) {}
    virtual void OnDisconnectedFromPhoton() {}
    virtual void OnConnectionFail(sdk::EDisconnectCause) {}
    virtual void OnJoinedRoom() {}
    virtual void OnPhotonPlayerConnected(const sdk::RoomPlayer&) {}
    virtual void OnPhotonPlayerDisconnected(const sdk::RoomPlayer&) {}
    virtual void OnPhotonRandomJoinFailed(const sdk::RoomFailure&) {}
    virtual void OnConnectedToMaster() {}
    // PhotonGameObject calls this after decryption, and for codes reserved to the plugin only if
    // the plugin sent them. Empty content is possible.
    virtual void OnPhotonEvent(std::uint8_t /*code*/, const EventContent&, int /*senderId*/) {}
};

}
