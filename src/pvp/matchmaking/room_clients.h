#pragma once

#include <climits>
#include <memory>

#include "player/match_profiles.h"
#include "pvp/connection/photon_property.h"
#include "sdk/rooms/room.h"

// The members of a room, with their custom properties as fields.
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
    void ApplyToPhoton();  // publishes the changed properties
};

class MatchClient {
public:
    explicit MatchClient(sdk::RoomPlayer roomPlayer);

    int ClientId() const { return member.actorNumber; }
    const std::string& PlayerName() const { return member.nickName; }
    bool IsLocalClient() const;

    void UpdateProperties();  // reads them from the room, if the player is still there
    sdk::Properties CreateCustomProperties(bool forceUpdate);
    void ApplyToPhoton();  // only works for the local player

    sdk::RoomPlayer member;
    PhotonProperty<std::shared_ptr<player::PhotonPlayerProfile>> playerProfile{"pP", nullptr};
    PhotonProperty<int> seed{"seed", INT_MIN};
    bool hasLoadedScene = false;  // not published
};

}
