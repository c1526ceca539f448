/*
 * Decodes each message of a client and handles those about entering and leaving rooms itself,
 * while the rest goes to the room that the client is in. Both sides are tied together by
 * `client.room`: it is set just before the room's Join or Rejoin, and LeaveRoom clears it. It
 * points into the list of rooms, whose elements don't move when others are added or removed. Rooms
 * are removed once they have ended, or when an account creates another one while it has too many
 * deserted ones.
 */
#include "server/rooms/room_server.h"

#include <algorithm>
#include <utility>

#include "engine/log.h"
#include "sdk/rooms/wire.h"

namespace quintara::server {

using namespace sdk::messages;
using sdk::RoomFailure;

namespace {

constexpr int messagesPerEntry = 25;  // a joining player receives all stored calls, which may be thousands
constexpr int maxDesertedRooms = 4;   // per creator

void SendToGuest(const Guest& guest, const ToClient& message) { guest.link->Send(sdk::Encode(message)); }

void FailJoin(const Guest& guest, int code, std::string why) { SendToGuest(guest, JoinFailed{{code, std::move(why)}}); }

bool FitsLimits(const sdk::RoomPlayer& player) {
    return player.nickName.size() <= sdk::maxNameBytes && sdk::FitsLimits(player.properties);
}

}

void RoomServer::Admit(Guest guest) {
    SendToGuest(guest, Welcome{guest.tag});
    Add(std::move(guest));
}

void RoomServer::EndWhatIsDue() {
    for (HostedRoom& room : rooms) room.Update(now);
    rooms.remove_if([&](const HostedRoom& room) { return room.HasEnded(now); });
}

void RoomServer::Handle(Client& client, const engine::Bytes& bytes) {
    auto message = sdk::Decode<ToServer>(bytes);
    const bool wasInRoom = client.room != nullptr;
    std::visit(
        [&](auto& content) {
            // A message type without its own `On` here belongs to the room. If the client is in no
            // room, such a message is dropped without an answer.
            if constexpr (requires { this->On(client, content); })
                On(client, content);
            else if (client.room)
                client.room->On(client, content, now);
        },
        message);
    // A failed attempt leaves the room null and costs nothing extra. The message itself is one of
    // the 25, so 24 are added.
    if (client.room && !wasInRoom) client.messageCount += messagesPerEntry - 1;
}

void RoomServer::On(Client& client, const Ping& ping) { SendToGuest(client, ping); }

void RoomServer::On(Client& client, const Create& request) {
    if (client.room || !HostedRoom::Accepts(request) || !FitsLimits(request.player)) {
        return FailJoin(client, RoomFailure::invalidRequest, "The room cannot be created");
    }
    EndDesertedRooms(client.accountId);
    client.room = &rooms.emplace_back(server, request, client);
    client.room->Join(client, request.player);
}

// An empty room may exist for two minutes and use a megabyte, so their number per account is limited.
void RoomServer::EndDesertedRooms(const std::string& creatorId) {
    const auto isDeserted = [&](const HostedRoom& room) {
        return room.CreatorId() == creatorId && !room.HasActiveMember();
    };
    // With six deserted rooms the excess is 2, and the two oldest go, because the list is ordered
    // by age. With three it is -1, and none goes.
    auto excess = std::ranges::count_if(rooms, isDeserted) - maxDesertedRooms;
    if (excess > 0) rooms.remove_if([&](const HostedRoom& room) { return isDeserted(room) && excess-- > 0; });
}

void RoomServer::On(Client& client, const JoinRandom& request) {
    std::optional<Filter> filter;
    try {
        filter.emplace(request.filter);
    } catch (const engine::DataError& fault) {
        return FailJoin(client, RoomFailure::invalidRequest, fault.what());
    }
    if (client.room || !FitsLimits(request.player)) {
        return FailJoin(client, RoomFailure::invalidRequest, "The player cannot join a room");
    }
    const auto room = std::ranges::find_if(rooms, [&](auto& r) { return r.IsOfferedTo(client, request, *filter); });
    if (room == rooms.end()) return FailJoin(client, RoomFailure::noRoomFound, "No room fits");
    client.room = &*room;
    room->Join(client, request.player);
}

// The account's old link may still be open, because the game often notices a lost connection before the server does.
void RoomServer::On(Client& client, const Rejoin& request) {
    if (client.room) return FailJoin(client, RoomFailure::invalidRequest, "The player is in a room");
    const auto room = std::ranges::find(rooms, request.roomName, &HostedRoom::Name);
    if (room == rooms.end() || room->GameVersion() != client.gameVersion) {
        return FailJoin(client, RoomFailure::roomDoesNotExist, "The room does not exist");
    }
    const HostedRoom::Member* const member = room->FindMember(client.accountId);
    if (!member) return FailJoin(client, RoomFailure::userNotInRoom, "The player has no seat in the room");
    // The rooms get their guests from this class as clients, so the cast holds. The old link must
    // be dropped before the new one takes over the seat.
    if (member->guest) Drop(static_cast<Client&>(*member->guest));
    client.room = &*room;
    room->Rejoin(client);
}

void RoomServer::On(Client& client, const Leave&) {
    LeaveRoom(client);
    SendToGuest(client, Left{});
}

void RoomServer::LeaveRoom(Client& client) {
    // The pointer is cleared first, so a link that drops after a Leave doesn't leave the room a
    // second time.
    if (HostedRoom* const room = std::exchange(client.room, nullptr)) room->Leave(client, now);
}

}
