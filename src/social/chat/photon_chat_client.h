#pragma once

#include <exception>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/callback.h"
#include "engine/log.h"
#include "sdk/chat/chat_client.h"

namespace quintara::social {

struct ChatMessage {
    std::string channelName;
    std::string sender;     // the tag of the player who wrote it, which the server has checked
    sdk::AnyValue message;  // read a record with engine::The<sdk::CustomTypes>().Unpack<Record>(message)
};

struct ChatUserStatus {
    bool IsOnline() const { return code > 0; }

    int code = -1;  // an EPlayerStatus, or -1 for "unknown"
    sdk::AnyValue message;
};

// A list of callbacks. If one throws, that is logged and the others still run.
template<class... A> class ChatEvent {
public:
    void Add(engine::Callback<A...> callback) { callbacks.push_back(std::move(callback)); }
    void Remove(const engine::Callback<A...>& callback) { std::erase(callbacks, callback); }

    void operator()(engine::Passed<A>... arguments) const {
        for (const auto& callback : std::vector(callbacks)) {
            try {
                callback(arguments...);
            } catch (const std::exception& exception) {
                engine::Log::Exception(exception, "PhotonChatClient");
            }
        }
    }

private:
    std::vector<engine::Callback<A...>> callbacks;
};

class IChatChannel {
public:
    virtual ~IChatChannel() = default;
    virtual const std::string& Name() const = 0;
    virtual bool IsConnected() const = 0;

    // Queued until the channel is subscribed. If a subscriber wants the history, what a broken link loses is sent
    // again.
    virtual void PublishMessage(sdk::AnyValue message) = 0;

    ChatEvent<const ChatMessage&> onMessage;  // also called for the player's own messages and for the history
};

class IChatUser {
public:
    virtual ~IChatUser() = default;
    virtual const std::string& Id() const = 0;
    virtual const ChatUserStatus& Status() const = 0;
    virtual bool IsFriend() const = 0;

    // Queued until the user is online; only friends' statuses are known. May arrive twice if the link breaks.
    virtual void SendMessage(std::string text) = 0;

    ChatEvent<const ChatMessage&> onMessage;
    ChatEvent<const ChatUserStatus&> onStatus;
};

// The game's chat. On top of `sdk::IChatClient` it counts the subscribers of a channel, queues what cannot be sent yet,
// and restores the subscriptions after a reconnect. "Friends" are the users whose status the server reports.
class PhotonChatClient : private sdk::IChatListener {
public:
    explicit PhotonChatClient(sdk::Dialer dial);
    ~PhotonChatClient() override;

    void Connect(const std::string& gameVersion) { client->Connect(gameVersion); }
    void Disconnect() { client->Disconnect(); }
    void Update() { client->Service(); }  // calls the listeners and callbacks below
    sdk::EChatState State() const { return client->State(); }
    bool IsConnected() const { return client->IsConnected(); }
    bool IsConnectedAndReady() const { return client->IsConnectedAndReady(); }
    bool IsRefused() const { return client->IsRefused(); }

    void SetUserStatus(int code, const sdk::AnyValue& message) { client->SetStatus(code, message); }

    // `anchor` identifies the subscriber. A channel stays subscribed until its last anchor has unsubscribed or is gone.
    // The returned reference is valid as long as this client.
    IChatChannel& SubscribeToChannel(const std::string& name, const engine::Living& anchor, int historyLength);
    void UnSubscribeFromChannel(const std::string& name, const engine::Living& anchor);
    bool HasFarewells() const;  // unsent messages to channels that have no subscriber any more

    IChatUser& GetUser(const std::string& id);
    void AddFriends(const std::vector<std::string>& ids);
    void RemoveFriends(const std::vector<std::string>& ids);
    void SetFriends(const std::vector<std::string>& ids);  // replaces the whole list

    void AddChatListener(sdk::IChatListener& listener);  // has no effect on one that is registered already
    void RemoveChatListener(sdk::IChatListener& listener);

    ChatEvent<const IChatUser&, const ChatMessage&> onPrivateMessage;
    ChatEvent<const IChatUser&, const ChatUserStatus&> onUserStatus;  // the second argument is the previous status
    ChatEvent<> onConnected, onDisconnected;

private:
    class ChatChannel;
    class ChatUser;
    struct Listener {
        sdk::IChatListener* object;
        engine::LifeToken life;
    };

    void OnConnected() override;
    void OnDisconnected() override;
    void OnSubscribed(const std::string& channelName, bool isAllowed) override;
    void OnUnsubscribed(const std::vector<std::string>& channelNames) override;
    void OnGetMessage(const std::string& channelName, const sdk::ChatPost& post) override;
    void OnPrivateMessage(const std::string& sender, const std::string& text, const std::string& channelName) override;
    void OnStatusUpdate(const std::string& userId, int code, const sdk::AnyValue& message) override;

    ChatChannel& GetChannel(const std::string& name);
    ChatUser& GetChatUser(const std::string& id);
    void SendFriends();
    template<class... P, class... A> void Notify(void (sdk::IChatListener::*method)(P...), const A&... arguments);

    const std::unique_ptr<sdk::IChatClient> client;
    std::map<std::string, std::unique_ptr<ChatChannel>> channels;
    std::map<std::string, std::unique_ptr<ChatUser>> users;
    std::vector<Listener> listeners;
};

}
