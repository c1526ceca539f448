#pragma once

#include <list>
#include <string>

#include "server/link_server.h"
#include "server/rooms/hosted_room.h"

namespace quintara::server {

struct RoomServerClient : LinkClient {
    HostedRoom* room = nullptr;  // null if it is not active in a room
};

// Manages the rooms, which exist only in memory. Joining a room counts as 25 messages.
class RoomServer : public LinkServer<RoomServerClient> {
public:
    explicit RoomServer(Server& server) : server(server) {}

    void Admit(Guest guest);

private:
    using Client = RoomServerClient;

    void Handle(Client& client, const engine::Bytes& bytes) override;
    void On(Client& client, const sdk::messages::Ping& ping);
    void On(Client& client, const sdk::messages::Create& request);
    void On(Client& client, const sdk::messages::JoinRandom& request);
    void On(Client& client, const sdk::messages::Rejoin& request);
    void On(Client& client, const sdk::messages::Leave& request);
    void EndDesertedRooms(const std::string& creatorId);
    void LeaveRoom(Client& client);
    void OnDropped(Client& client) override { LeaveRoom(client); }
    void EndWhatIsDue() override;

    Server& server;
    std::list<HostedRoom> rooms;  // oldest first
};

}
