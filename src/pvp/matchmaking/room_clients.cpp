/*
 * Connects the players of a room with typed properties. The constructors parse what a player has
 * published; changes to the local player's fields reach the other clients only after
 * ApplyToPhoton.
 */
#include "pvp/matchmaking/room_clients.h"

#include "backend/links.h"

namespace quintara::pvp {

using backend::GetRoomClient;

RoomClient::RoomClient(sdk::RoomPlayer roomPlayer) : member(std::move(roomPlayer)) {
    isSpectator.ParseFromProperties(member.properties);
}

LocalRoomClient::LocalRoomClient(bool spectates) : RoomClient(GetRoomClient().LocalPlayer()) {
    isSpectator.UpdateValue(spectates);
}

void LocalRoomClient::ApplyToPhoton() {
    sdk::Properties changed;
    // Without forcing, only a value that has changed is sent.
    isSpectator.ApplyToProperties(changed, false);
    GetRoomClient().SetPlayerProperties(std::move(changed));
}

MatchClient::MatchClient(sdk::RoomPlayer roomPlayer) : member(std::move(roomPlayer)) { UpdateProperties(); }

bool MatchClient::IsLocalClient() const { return ClientId() == GetRoomClient().LocalPlayer().actorNumber; }

void MatchClient::UpdateProperties() {
    const sdk::Room* const room = GetRoomClient().CurrentRoom();
    // A player who has left keeps the last known data, from which the properties are then parsed
    // again.
    if (const sdk::RoomPlayer* const current = room ? room->FindPlayer(ClientId()) : nullptr) member = *current;
    playerProfile.ParseFromProperties(member.properties);
    seed.ParseFromProperties(member.properties);
}

sdk::Properties MatchClient::CreateCustomProperties(bool forceUpdate) {
    sdk::Properties properties;
    playerProfile.ApplyToProperties(properties, forceUpdate);
    seed.ApplyToProperties(properties, forceUpdate);
    return properties;
}

void MatchClient::ApplyToPhoton() {
    // For other players this does nothing, so their fields can't overwrite the local player's
    // properties.
    if (!IsLocalClient()) return;
    // Without a profile the nickname stays unchanged, but the properties are still sent.
    if (const auto& profile = playerProfile.Value()) {
        member.nickName = profile->playerName;
        GetRoomClient().SetNickName(member.nickName);
    }
    GetRoomClient().SetPlayerProperties(CreateCustomProperties(false));
}

}
