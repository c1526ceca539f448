#pragma once

#include <list>
#include <memory>
#include <string_view>
#include <vector>

#include "server/rooms/hosted_room.h"

namespace quintara::server {

// Keeps the rooms, in memory, and reads the links of their players. It closes a link that sends a broken record, more
// than 1,000 messages in ten seconds, or nothing for six seconds. Entering a room counts as 25 messages.
class RoomServer {
public:
    explicit RoomServer(Server& server) : server(server) {}

    void Admit(Guest guest);
    void CloseOtherDevices(std::string_view accountId, std::string_view device);
    void Update(double secondsPassed);

private:
    struct Client : Guest {
        HostedRoom* room = nullptr;  // in which it is active
        double lastHeardAt = 0;
        double countingSince = 0;
        int messageCount = 0;
        bool hasEnded = false;
    };

    void Read(Client& client);
    void Handle(Client& client, const engine::Bytes& bytes);
    void On(Client& client, const sdk::messages::Ping& ping);
    void On(Client& client, const sdk::messages::Create& request);
    void On(Client& client, const sdk::messages::JoinRandom& request);
    void On(Client& client, const sdk::messages::Rejoin& request);
    void On(Client& client, const sdk::messages::Leave& request);
    void EndDesertedRooms(const std::string& creatorId);
    void LeaveRoom(Client& client);
    void Drop(Client& client);
    void EndWhatIsDue();

    Server& server;
    double now = 0, lastSweepAt = 0;
    std::vector<std::unique_ptr<Client>> clients;  // the oldest first, as the rooms
    std::list<HostedRoom> rooms;
};

}
