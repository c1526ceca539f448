#pragma once

#include <string>
#include <variant>

#include "sdk/rooms/room.h"

// The messages between the room client and the room server. The first byte is the index of the message in its variant.
namespace quintara::sdk::messages {

// The client sends one every second, and the server sends it back.
struct Ping {
    static void Transfer(auto& bytes, auto& m) { bytes(m.sentAt); }
    std::int64_t sentAt = 0;  // milliseconds on the client's clock
};

// The server forwards these three to the other members.

struct FlagChange {
    static void Transfer(auto& bytes, auto& m) { bytes(m.flag, m.value); }
    void ApplyTo(Room& room) const { (flag == EFlag::Visible ? room.isVisible : room.isOpen) = value; }

    enum class EFlag : std::uint8_t { Visible, Open } flag = EFlag::Visible;
    bool value = false;
};

struct RoomChange {
    static void Transfer(auto& bytes, auto& m) { bytes(m.changed); }
    Properties changed;
};

struct PlayerChange {
    static void Transfer(auto& bytes, auto& m) { bytes(m.nickName, m.changed, m.actor); }
    std::string nickName;
    Properties changed;
    int actor = noActor;  // set by the server
};

// Messages from the client. The server answers each of the first three with Joined or JoinFailed, and Leave with Left.

struct Create {
    static void Transfer(auto& bytes, auto& m) { bytes(m.lobby, m.options, m.player); }
    std::string lobby;
    RoomOptions options;
    RoomPlayer player;  // the server only uses the nick name and the properties
};

struct JoinRandom {
    static void Transfer(auto& bytes, auto& m) { bytes(m.lobby, m.maxPlayers, m.filter, m.player); }
    std::string lobby;
    std::uint8_t maxPlayers = 0;
    std::string filter;
    RoomPlayer player;
};

struct Rejoin {
    static void Transfer(auto& bytes, auto& m) { bytes(m.roomName); }
    std::string roomName;
};

struct Leave {};

struct Raise {
    static void Transfer(auto& bytes, auto& m) { bytes(m.code, m.content, m.to.receivers, m.to.targetActors); }
    std::uint8_t code = 0;
    AnyValue content;
    RaiseEventOptions to;
};

using ToServer =
    std::variant<Ping, Create, JoinRandom, Rejoin, Leave, FlagChange, RoomChange, PlayerChange, Raise, RoomCall>;

// Messages from the server. The first one is Welcome.

struct Welcome {
    static void Transfer(auto& bytes, auto& m) { bytes(m.userId); }
    std::string userId;
};

struct Joined {
    static void Transfer(auto& bytes, auto& m) { bytes(m.room, m.actor); }
    Room room;
    int actor = noActor;
};

struct JoinFailed {
    static void Transfer(auto& bytes, auto& m) { bytes(m.failure.code, m.failure.message); }
    RoomFailure failure;
};

struct Left {};

struct PlayerJoined {
    static void Transfer(auto& bytes, auto& m) { bytes(m.player); }
    RoomPlayer player;
};

struct PlayerGone {
    static void Transfer(auto& bytes, auto& m) { bytes(m.actor); }
    int actor = noActor;
};

struct MasterChange {
    static void Transfer(auto& bytes, auto& m) { bytes(m.actor); }
    int actor = noActor;
};

using ToClient = std::variant<Ping, Welcome, Joined, JoinFailed, Left, PlayerJoined, PlayerGone, MasterChange,
                              FlagChange, RoomChange, PlayerChange, RoomEvent, RoomCall>;

}
