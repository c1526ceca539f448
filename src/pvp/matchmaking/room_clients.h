#pragma once

#include <climits>
#include <memory>

#include "player/match_profiles.h"
#include "pvp/connection/photon_property.h"
#include "sdk/rooms/room.h"

// The members of a room, with their custom properties read into fields.
namespace quintara::pvp {

class RoomClient {
public:
    explicit RoomClient(sdk::RoomPlayer roomPlayer);

    int ClientId() const { return member.actorNumber; }
    bool IsSpectator() const { return isSpectator; }

    const sdk::RoomPlayer member;

protected:
    PhotonProperty<bool> isSpectator{"spectator", false};
};

class LocalRoomClient : public RoomClient {
public:
    explicit LocalRoomClient(bool spectates);
    void ApplyToPhoton();  // publishes what has changed
};

class MatchClient {
public:
    explicit MatchClient(sdk::RoomPlayer roomPlayer);

    int ClientId() const { return member.actorNumber; }
    const std::string& PlayerName() const { return member.nickName; }
    bool IsLocalClient() const;

    void UpdateProperties();  // from the room, if the player is still in it
    sdk::Properties CreateCustomProperties(bool forceUpdate);
    void ApplyToPhoton();  // only the local player's properties can be published

    sdk::RoomPlayer member;
    PhotonProperty<std::shared_ptr<player::PhotonPlayerProfile>> playerProfile{"pP", nullptr};
    PhotonProperty<int> seed{"seed", INT_MIN};
    bool hasLoadedScene = false;  // never published
};

}
