#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "sdk/rooms/custom_value.h"

// The records that the room client and the room server share.
namespace quintara::sdk {

constexpr int pluginActor = 0;  // sender of the server's own events; the numbers of players begin at 1
constexpr int noActor = -1;     // number of the local player outside of a room

// Limits properties to 32 entries and 8 KB, so that a room with all its players fits into one message.
bool FitsLimits(const Properties& properties);
constexpr std::size_t maxNameBytes = 300;  // for the name of a player or a lobby

Properties Merged(Properties properties, const Properties& changed);  // a null value removes its key

struct RoomPlayer {
    static void Transfer(auto& bytes, auto& p) { bytes(p.actorNumber, p.nickName, p.userId, p.properties); }

    int actorNumber = noActor;
    std::string nickName;
    std::string userId;  // the player's tag, set by the server
    Properties properties;
};

struct RoomOptions {
    static void Transfer(auto& bytes, auto& o) {
        bytes(o.isVisible, o.isOpen, o.maxPlayers, o.playerTtl, o.emptyRoomTtl, o.plugins, o.properties, o.lobbyKeys);
    }

    bool isVisible = true, isOpen = true;
    std::uint8_t maxPlayers = 2;  // 1 to 4
    int playerTtl = 0;            // milliseconds for which a player who left or lost the connection remains a member
    int emptyRoomTtl = 0;         // milliseconds for which a room without members is kept
    std::vector<std::string> plugins;  // empty: the default plugin
    Properties properties;
    std::vector<std::string> lobbyKeys;  // the properties that a filter can use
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
    // Sorted by actor number; includes the local player and those whose seats are reserved.
    std::vector<RoomPlayer> players;
    int masterActor = noActor;  // the active player with the lowest number
};

enum class EReceiverGroup : std::uint8_t { Others, All, MasterClient };

struct RaiseEventOptions {
    EReceiverGroup receivers = EReceiverGroup::Others;
    std::vector<int> targetActors;  // if not empty, used instead of `receivers`
};

struct RoomEvent {
    static void Transfer(auto& bytes, auto& e) { bytes(e.code, e.content, e.sender); }

    std::uint8_t code = 0;
    AnyValue content;
    int sender = noActor;  // set by the server
};

// A remote procedure call. The receiver is a number that refers to the same object on all devices.
struct RoomCall {
    static void Transfer(auto& bytes, auto& c) { bytes(c.receiver, c.method, c.arguments, c.sender); }

    int receiver = 0;
    std::string method;
    std::vector<AnyValue> arguments;
    int sender = noActor;  // set by the server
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
