#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "sdk/rooms/value.h"

// The records that the room client and the room server share.
namespace quintara::sdk {

constexpr int pluginActor = 0;  // the sender of the server's own events; players count from 1
constexpr int noActor = -1;     // the local player outside a room

// A table holds at most 32 properties in 8 KB, so that a room with all its players fits into one message.
bool FitsLimits(const Properties& properties);
constexpr std::size_t maxNameBytes = 300;  // of a player or a lobby

Properties Merged(Properties properties, const Properties& changed);  // a null value removes its key

struct RoomPlayer {
    static void Transfer(auto& bytes, auto& p) { bytes(p.actorNumber, p.nickName, p.userId, p.properties); }

    int actorNumber = noActor;
    std::string nickName;
    std::string userId;  // the player's tag, written by the server
    Properties properties;
};

struct RoomOptions {
    static void Transfer(auto& bytes, auto& o) {
        bytes(o.isVisible, o.isOpen, o.maxPlayers, o.playerTtl, o.emptyRoomTtl, o.plugins, o.properties, o.lobbyKeys);
    }

    bool isVisible = true, isOpen = true;
    std::uint8_t maxPlayers = 2;       // 1 to 4
    int playerTtl = 0;                 // milliseconds for which a player who leaves or drops stays a member
    int emptyRoomTtl = 0;              // milliseconds for which a room outlives its last member
    std::vector<std::string> plugins;  // none: the default one
    Properties properties;
    std::vector<std::string> lobbyKeys;  // the properties that a filter may see
};

struct Room {
    static void Transfer(auto& bytes, auto& r) {
        bytes(r.name, r.isVisible, r.isOpen, r.maxPlayers, r.properties, r.players, r.masterActor);
    }
    int PlayerCount() const { return static_cast<int>(players.size()); }
    const RoomPlayer* FindPlayer(int actorNumber) const;  // null when there is none
    RoomPlayer* FindPlayer(int actorNumber);

    std::string name;
    bool isVisible = true, isOpen = true;
    std::uint8_t maxPlayers = 0;
    Properties properties;
    std::vector<RoomPlayer> players;  // by actor number; with the local one, and with those whose seats are kept
    int masterActor = noActor;        // the lowest active one
};

enum class EReceiverGroup : std::uint8_t { Others, All, MasterClient };

struct RaiseEventOptions {
    EReceiverGroup receivers = EReceiverGroup::Others;
    std::vector<int> targetActors;  // in place of the group, if there are any
};

struct RoomEvent {
    static void Transfer(auto& bytes, auto& e) { bytes(e.code, e.content, e.sender); }

    std::uint8_t code = 0;
    AnyValue content;
    int sender = noActor;  // written by the server
};

// A remote call. The receiver is a number that all devices give to the same object.
struct RoomCall {
    static void Transfer(auto& bytes, auto& c) { bytes(c.receiver, c.method, c.arguments, c.sender); }

    int receiver = 0;
    std::string method;
    std::vector<AnyValue> arguments;
    int sender = noActor;  // written by the server
};

struct RoomFailure {
    static constexpr int invalidRequest = -2;  // a broken filter, or options beyond the limits
    static constexpr int userNotInRoom = 32748;
    static constexpr int roomDoesNotExist = 32758;
    static constexpr int noRoomFound = 32760;

    int code = 0;
    std::string message;
};

}
