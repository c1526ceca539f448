#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "sdk/rooms/room_messages.h"
#include "server/guest.h"
#include "server/rooms/filter.h"
#include "server/rooms/match_plugin.h"

namespace quintara::server {

// A room on the server. A member who leaves or loses the connection becomes inactive, and keeps his seat for the player
// lifetime of the room. The others are informed only after that. Times are seconds on the room server's clock.
class HostedRoom {
public:
    struct Member {
        int actor;
        std::string accountId;
        Guest* guest;  // null if the member is inactive
        double leftAt = 0;
    };

    static bool Accepts(const sdk::messages::Create& request);  // whether the request respects the limits

    HostedRoom(Server& server, const sdk::messages::Create& request, const Guest& creator);
    HostedRoom(const HostedRoom&) = delete;

    const std::string& Name() const { return shared.name; }
    const std::string& GameVersion() const { return gameVersion; }
    const std::string& CreatorId() const { return creatorId; }
    int MaxPlayers() const { return shared.maxPlayers; }
    const std::vector<Member>& Members() const { return members; }
    bool HasActiveMember() const;
    const Member* FindMember(const std::string& accountId) const;  // null if the account has no seat

    bool IsOfferedTo(const Guest& guest, const sdk::messages::JoinRandom& request, const Filter& filter) const;
    void Join(Guest& guest, const sdk::RoomPlayer& player);
    void Rejoin(Guest& guest);  // for an inactive member
    void Leave(const Guest& guest, double now);

    // Messages from active members.
    void On(const Guest& guest, const sdk::messages::FlagChange& change, double now);
    void On(const Guest& guest, const sdk::messages::RoomChange& change, double now);
    void On(const Guest& guest, sdk::messages::PlayerChange& change, double now);
    void On(const Guest& guest, const sdk::messages::Raise& raise, double now);
    void On(const Guest& guest, sdk::RoomCall& call, double now);

    // For the plugin.
    void SendTo(int actor, const sdk::messages::ToClient& message) const;  // ignored if the member is inactive
    void Close();                                                          // members can't open the room again

    void Update(double now);
    bool HasEnded(double now) const { return emptySince && now - *emptySince >= emptyRoomTtl; }

private:
    struct KeptCall {
        int sender;
        engine::Bytes message;
    };

    Member& MemberOf(const Guest& guest);
    void Greet(const Member& member);
    void ChooseMaster(int newcomer = sdk::noActor);
    void SendToOthers(int actor, const engine::Bytes& message) const;
    void SetProperties(sdk::Properties properties);

    sdk::Room shared;  // every member has a copy of this
    const std::string gameVersion, creatorId, lobby;
    const std::vector<std::string> lobbyKeys;
    sdk::Properties lobbyProperties;
    const double playerTtl, emptyRoomTtl;

    std::vector<Member> members;  // by actor number
    int lastActor = 0;
    bool isClosedByPlugin = false;
    std::optional<double> emptySince;
    std::deque<KeptCall> keptCalls;
    std::size_t keptCallBytes = 0;
    MatchPlugin plugin;
};

}
