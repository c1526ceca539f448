#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/callback.h"
#include "sdk/rooms/custom_value.h"
#include "sdk/rooms/link.h"

// A connection to the chat server. What players may read and write there is described in server/chat/chat_server.h.
namespace quintara::sdk {

enum class EChatState { Disconnected, Connecting, Ready, Disconnecting };

struct ChatPost {
    std::string sender;  // a player's tag, written by the server
    AnyValue content;
};

// Gets the events of an IChatClient, always from within its `Service`.
class IChatListener : public virtual engine::Living {
public:
    virtual void OnConnected() {}
    virtual void OnDisconnected() {}  // also after a failed attempt
    virtual void OnSubscribed(const std::string& /*channel*/, bool /*isAllowed*/) {}
    virtual void OnUnsubscribed(const std::vector<std::string>& /*channels*/) {}
    virtual void OnGetMessage(const std::string& /*channel*/, const ChatPost&) {}
    virtual void OnPrivateMessage(const std::string& /*sender*/, const std::string& /*text*/,
                                  const std::string& /*channel: "sender:receiver"*/) {}
    virtual void OnStatusUpdate(const std::string& /*user*/, int /*code*/, const AnyValue& /*message*/) {}
};

// The client exchanges data with the server in every frame, but calls the listener only in `Service`. After a broken
// connection, a channel delivers only the messages that were missed.
class IChatClient {
public:
    virtual ~IChatClient() = default;

    virtual EChatState State() const = 0;
    bool IsConnected() const { return State() != EChatState::Disconnected; }  // also true while connecting
    bool IsConnectedAndReady() const { return State() == EChatState::Ready; }
    virtual bool IsRefused() const = 0;  // at the last attempt the server did not accept the account

    // Does nothing while `IsConnected` is true. Attempts are at least two seconds apart. Players with different game
    // versions do not see each other's status.
    virtual void Connect(std::string gameVersion) = 0;
    virtual void Disconnect() = 0;
    virtual void Service() = 0;

    // These do nothing unless the client is Ready.
    virtual void Subscribe(const std::string& channel, int messagesFromHistory) = 0;
    virtual void Unsubscribe(const std::vector<std::string>& channels) = 0;
    virtual void Publish(const std::string& channel, const AnyValue& message) = 0;
    virtual void SendPrivate(const std::string& user, const std::string& text) = 0;  // lost if the user is offline
    virtual void SetStatus(int code, const AnyValue& message) = 0;  // of the local player; 0 is offline
    // Reports the users' status at once and after each change.
    virtual void Watch(const std::vector<std::string>& users) = 0;
    virtual void Unwatch(const std::vector<std::string>& users) = 0;
};

std::unique_ptr<IChatClient> MakeChatClient(IChatListener& listener, Dialer dial);

}
