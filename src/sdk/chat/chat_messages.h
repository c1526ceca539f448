#pragma once

#include <string>
#include <variant>
#include <vector>

#include "sdk/rooms/custom_value.h"

// The messages between the chat client and the chat server. The first byte is the index of the message in its variant.
namespace quintara::sdk::chat {

constexpr std::size_t maxChatMessageBytes = 8 * 1024;  // limit for a message to the server

// The client sends one every second, and the server sends it back.
struct Ping {};

struct Subscribe {
    static void Transfer(auto& bytes, auto& m) { bytes(m.channel, m.historyLength, m.lastNumber); }
    std::string channel;
    int historyLength = 0;
    std::int64_t lastNumber = 0;  // number of the last message that the client knows; the history starts after it
};

struct Unsubscribe {  // the server sends it back
    static void Transfer(auto& bytes, auto& m) { bytes(m.channels); }
    std::vector<std::string> channels;
};

struct Publish {
    static void Transfer(auto& bytes, auto& m) { bytes(m.channel, m.content); }
    std::string channel;
    AnyValue content;
};

struct SendPrivate {
    static void Transfer(auto& bytes, auto& m) { bytes(m.receiver, m.text); }
    std::string receiver, text;
};

struct SetStatus {
    static void Transfer(auto& bytes, auto& m) { bytes(m.code, m.message); }
    int code = 0;
    AnyValue message;
};

struct Watch {
    static void Transfer(auto& bytes, auto& m) { bytes(m.users); }
    std::vector<std::string> users;
};

struct Unwatch {
    static void Transfer(auto& bytes, auto& m) { bytes(m.users); }
    std::vector<std::string> users;
};

using ToServer = std::variant<Ping, Subscribe, Unsubscribe, Publish, SendPrivate, SetStatus, Watch, Unwatch>;

// Messages from the server. The first one is Welcome.

struct Welcome {
    static void Transfer(auto& bytes, auto& m) { bytes(m.userId); }
    std::string userId;
};

struct Subscribed {
    static void Transfer(auto& bytes, auto& m) { bytes(m.channel, m.isAllowed); }
    std::string channel;
    bool isAllowed = false;
};

struct Published {
    static void Transfer(auto& bytes, auto& m) { bytes(m.channel, m.number, m.sender, m.content); }
    std::string channel;
    std::int64_t number = 0;  // increases within a channel
    std::string sender;
    AnyValue content;
};

struct Private {
    static void Transfer(auto& bytes, auto& m) { bytes(m.sender, m.receiver, m.text); }
    std::string sender, receiver, text;
};

struct Status {
    static void Transfer(auto& bytes, auto& m) { bytes(m.user, m.code, m.message); }
    std::string user;
    int code = 0;
    AnyValue message;
};

using ToClient = std::variant<Ping, Welcome, Subscribed, Unsubscribe, Published, Private, Status>;

}
