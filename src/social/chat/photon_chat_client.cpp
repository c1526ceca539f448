/*
 * Wraps the chat connection and keeps what it would lose on a break: the channels and their
 * readers, the watched friends, and the messages under way. Calls of the game go to a ChatChannel
 * or ChatUser, which sends at once or queues until the server is ready for it. Events of the
 * connection come back through the callbacks at the end, which update these objects first and then
 * notify the listeners. After a reconnection OnConnected restores all of this, so callers need not
 * subscribe or send again.
 */
#include "social/chat/photon_chat_client.h"

#include <algorithm>
#include <utility>

#include "core/logging/log_manager.h"
#include "engine/error.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::social {

static constexpr int maxAttempts = 3;  // to send a message

// One channel and its subscription. The server answers requests later, so the states Subscribing
// and Unsubscribing block a second request until then. What is asked for meanwhile is made up for
// in OnSubscribed and OnUnsubscribed.
class PhotonChatClient::ChatChannel : public IChatChannel {
public:
    ChatChannel(sdk::IChatClient& client, std::string name) : client(client), name(std::move(name)) {}

    const std::string& Name() const override { return name; }
    bool IsConnected() const override { return state == EChannelState::Subscribed; }
    void PublishMessage(sdk::AnyValue message) override {
        if (client.IsConnectedAndReady() && IsConnected()) return Send({std::move(message)});
        queuedMessages.push_back({std::move(message)});
        // Does nothing if a subscription is under way already. In both cases OnSubscribed sends
        // the queue.
        Subscribe();
    }

    // An anchor whose owner has died no longer counts, even if it was never removed.
    bool HasAnchor() const { return std::ranges::any_of(anchors, &engine::Life::IsAlive, &engine::LifeToken::get); }
    // Unsent or unconfirmed messages keep a channel needed without a reader, so a farewell
    // survives a break of the link.
    bool IsNeeded() const { return HasAnchor() || !queuedMessages.empty() || !sentMessages.empty(); }

    void AddAnchor(const engine::Living& anchor, int historyLength) {
        // The length only grows: after requests for 20 and 50 it stays 50. A channel that is
        // subscribed already does not fetch the longer history until its next subscription.
        messagesFromHistory = std::max(messagesFromHistory, historyLength);
        if (!std::ranges::count(anchors, anchor.GetLife())) anchors.push_back(anchor.GetLife());
        Subscribe();
    }
    void RemoveAnchor(const engine::Living& anchor) {
        std::erase(anchors, anchor.GetLife());
        // Has no effect while the subscription is still awaited; OnSubscribed then looks for
        // anchors again and leaves.
        if (!HasAnchor()) Unsubscribe();
    }

    void OnConnected() {
        if (IsNeeded()) Subscribe();
    }
    void OnDisconnected() { state = EChannelState::Unsubscribed; }
    void OnSubscribed(bool isAllowed) {
        // The history follows this answer. The answer to a second subscription tells that all of it has arrived.
        if (isAllowed && std::exchange(isHistoryAwaited, false)) return client.Subscribe(name, 0);
        state = isAllowed ? EChannelState::Subscribed : EChannelState::Unsubscribed;
        // A refused channel that still has a reader keeps its messages for a later subscription.
        // Without a reader, the farewells are sent regardless.
        if (!isAllowed && HasAnchor()) return;
        // The list must be emptied first, because Send adds to it while the loop runs. A message
        // goes out at most 3 times: once at first and twice from here, after which it is dropped.
        for (auto& message : std::exchange(sentMessages, {})) {
            // The server drops some messages however often they are sent.
            if (message.attempts < maxAttempts) Send(std::move(message));
        }
        // For a while the server still takes the farewell of a player who may no longer read the channel.
        for (auto& message : std::exchange(queuedMessages, {})) Send(std::move(message));
        if (!HasAnchor()) Unsubscribe();
    }
    void OnUnsubscribed() {
        state = EChannelState::Unsubscribed;
        // Cleared before IsNeeded is asked, or these messages would make the channel subscribe
        // again at once.
        sentMessages.clear();  // the server has read them before it answered
        // A reader who came back during the unsubscription could not subscribe then, so it happens
        // here.
        if (IsNeeded()) Subscribe();
    }
    void OnMessage(const ChatMessage& message) {
        const auto own = std::ranges::find(sentMessages, message.message, &Message::content);
        // Only one entry is erased, so of two equal messages the second stays until it is sent
        // back as well.
        if (own != sentMessages.end()) sentMessages.erase(own);
        onMessage(message);
    }

private:
    enum class EChannelState { Unsubscribed, Subscribing, Subscribed, Unsubscribing };
    struct Message {
        sdk::AnyValue content;
        int attempts = 0;
    };

    // A broken link loses what is under way. So a message is kept until the server sends it back, and sent again if the
    // history of the next connection lacks it. Without a history, nobody could tell whether it has arrived.
    void Send(Message message) {
        client.Publish(name, message.content);
        ++message.attempts;
        // A message without a reader or a history is not kept, so a farewell is sent once and the
        // channel can then be given up.
        if (HasAnchor() && messagesFromHistory > 0) sentMessages.push_back(std::move(message));
    }

    void Subscribe() {
        if (!client.IsConnectedAndReady() || state != EChannelState::Unsubscribed) return;
        state = EChannelState::Subscribing;
        // The end of the history only matters if some message is unconfirmed. Otherwise the first
        // answer completes the subscription.
        isHistoryAwaited = !sentMessages.empty();
        client.Subscribe(name, messagesFromHistory);
    }
    void Unsubscribe() {
        if (!client.IsConnectedAndReady()) return client.Unsubscribe({name});  // forgets what the channel has delivered
        if (state != EChannelState::Subscribed) return;
        state = EChannelState::Unsubscribing;
        client.Unsubscribe({name});
    }

    sdk::IChatClient& client;
    const std::string name;
    int messagesFromHistory = 0;
    EChannelState state = EChannelState::Unsubscribed;
    std::vector<engine::LifeToken> anchors;
    std::vector<Message> queuedMessages;  // until the channel is subscribed
    std::vector<Message> sentMessages;    // which the server has not sent back yet
    bool isHistoryAwaited = false;
};

// One other player, with his status and the private messages to him. Queued texts wait for him to
// be online, sent ones are kept in case the link breaks, and lost ones go out again with the next
// connection.
class PhotonChatClient::ChatUser : public IChatUser {
public:
    ChatUser(sdk::IChatClient& client, std::string id) : client(client), id(std::move(id)) {}

    const std::string& Id() const override { return id; }
    const ChatUserStatus& Status() const override { return status; }
    bool IsFriend() const override { return isFriend; }
    void SendMessage(std::string text) override {
        // Only friends have their status reported, so a text to a player not known to be online
        // waits until he is a friend and comes online.
        if (client.IsConnectedAndReady() && status.IsOnline()) return Send({std::move(text)});
        queuedMessages.push_back(std::move(text));
    }

    // Private messages are not sent back, so nobody knows which of the last ones a broken link has lost.
    void OnDisconnected() {
        // Watches end with the connection. Resetting this makes SendFriends ask for all friends
        // again.
        isWatched = false;
        const double now = engine::The<engine::Clock>().SecondsSinceStart();
        for (auto& message : std::exchange(sentMessages, {})) {
            // If the break is noticed at second 100, a message sent at 95 may be lost and is
            // repeated, while one sent at 90 counts as delivered.
            const bool isRecent = now - message.time <= secondsUntilBreak;
            if (isRecent && message.attempts < maxAttempts) lostMessages.push_back(std::move(message));
        }
    }
    void OnConnected() {
        for (auto& message : std::exchange(lostMessages, {})) Send(std::move(message));
    }

    void SetStatus(int code, const sdk::AnyValue& message) {
        if (code != status.code) {
            status = {code, message};
            onStatus(status);
        }
        // Checked even if the code is the same: a text may have been queued while the link was
        // broken, and the first report afterwards can repeat the old code.
        if (!status.IsOnline()) return;
        for (auto& text : std::exchange(queuedMessages, {})) Send({std::move(text)});
    }

    bool isFriend = false;
    bool isWatched = false;  // on the current connection, the server reports this user's status

private:
    struct SentMessage {
        std::string text;
        double time = 0;  // of the last attempt
        int attempts = 0;
    };

    static constexpr double secondsUntilBreak = 8;  // the longest time until a silent link counts as broken

    void Send(SentMessage message) {
        client.SendPrivate(id, message.text);
        message.time = engine::The<engine::Clock>().SecondsSinceStart();
        ++message.attempts;
        sentMessages.push_back(std::move(message));
    }

    sdk::IChatClient& client;
    const std::string id;
    ChatUserStatus status;
    std::vector<std::string> queuedMessages;
    std::vector<SentMessage> sentMessages, lostMessages;
};

PhotonChatClient::PhotonChatClient(sdk::Dialer dial) : client(sdk::MakeChatClient(*this, std::move(dial))) {}
// Defined here because the nested classes are complete only in this file, and destroying the
// channels and users needs them complete.
PhotonChatClient::~PhotonChatClient() = default;

// Creates the channel on first use. Nothing here erases one, so a returned reference stays valid
// as long as the client lives.
PhotonChatClient::ChatChannel& PhotonChatClient::GetChannel(const std::string& name) {
    if (name.empty()) throw engine::Error("Invalid ChannelName!");
    auto& channel = channels[name];
    if (!channel) channel = std::make_unique<ChatChannel>(*client, name);
    return *channel;
}

PhotonChatClient::ChatUser& PhotonChatClient::GetChatUser(const std::string& id) {
    auto& user = users[id];
    if (!user) user = std::make_unique<ChatUser>(*client, id);
    return *user;
}

IChatChannel& PhotonChatClient::SubscribeToChannel(const std::string& name, const engine::Living& anchor,
                                                   int historyLength) {
    ChatChannel& channel = GetChannel(name);
    channel.AddAnchor(anchor, historyLength);
    return channel;
}

void PhotonChatClient::UnSubscribeFromChannel(const std::string& name, const engine::Living& anchor) {
    GetChannel(name).RemoveAnchor(anchor);
}

// A channel that is needed without a living anchor can only be needed for its messages.
bool PhotonChatClient::HasFarewells() const {
    return std::ranges::any_of(channels, [](const auto& entry) {
        const ChatChannel& channel = *entry.second;
        return channel.IsNeeded() && !channel.HasAnchor();
    });
}

IChatUser& PhotonChatClient::GetUser(const std::string& id) { return GetChatUser(id); }

void PhotonChatClient::AddFriends(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) GetChatUser(id).isFriend = true;
    SendFriends();
}

void PhotonChatClient::RemoveFriends(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) {
        GetChatUser(id).isFriend = false;
        // No more reports will come for this user, so his status is set to offline here, with 0 as
        // its code.
        GetChatUser(id).SetStatus(0, {});
    }
    SendFriends();
}

void PhotonChatClient::SetFriends(const std::vector<std::string>& ids) {
    // Creates the unknown users, because the next loop only visits those who exist. Whoever is
    // missing from the ids loses his mark there.
    for (const std::string& id : ids) GetChatUser(id);
    for (const auto& [id, user] : users) user->isFriend = std::ranges::count(ids, id) > 0;
    SendFriends();
}

// Sends only the differences to what the server watches. If it watches A and B and the friends are
// now B and C, it is told to drop A and add C. While disconnected nothing is sent; OnConnected
// calls this again.
void PhotonChatClient::SendFriends() {
    if (!IsConnectedAndReady()) return;
    std::vector<std::string> added, removed;
    for (const auto& [id, user] : users) {
        // The exchange stores the new value and returns the old one, so equal values mean that the
        // server knows already.
        if (std::exchange(user->isWatched, user->isFriend) == user->isFriend) continue;
        (user->isFriend ? added : removed).push_back(id);
    }
    if (!removed.empty()) client->Unwatch(removed);
    if (!added.empty()) client->Watch(added);
}

void PhotonChatClient::AddChatListener(sdk::IChatListener& listener) {
    // Removing first keeps a listener from being registered twice, and clears out those that have
    // died.
    RemoveChatListener(listener);
    listeners.push_back({&listener, listener.GetLife()});
}

void PhotonChatClient::RemoveChatListener(sdk::IChatListener& listener) {
    std::erase_if(listeners, [&](const Listener& l) { return l.life == listener.GetLife() || !l.life->IsAlive(); });
}

// The calls are gathered in an event of their own before the first is made, so a listener may add
// or remove listeners without disturbing the loop. The arguments are held by reference, which
// works because the event runs before this returns.
template<class... P, class... A>
void PhotonChatClient::Notify(void (sdk::IChatListener::*method)(P...), const A&... arguments) {
    ChatEvent<> event;
    for (const Listener& listener : listeners) {
        event.Add(
            engine::Callback<>(listener.life, [&, object = listener.object] { (object->*method)(arguments...); }));
    }
    event();
}

// Friends, channels and users are restored before the listeners are told, so a listener that sends
// something at once finds them up to date.
void PhotonChatClient::OnConnected() {
    core::Logger<PhotonChatClient>().LogInfo("Connected");
    SendFriends();
    for (const auto& [name, channel] : channels) channel->OnConnected();
    for (const auto& [id, user] : users) user->OnConnected();
    Notify(&IChatListener::OnConnected);
    onConnected();
}

void PhotonChatClient::OnDisconnected() {
    core::Logger<PhotonChatClient>().LogInfo("Disconnected");
    for (const auto& [name, channel] : channels) channel->OnDisconnected();
    for (const auto& [id, user] : users) user->OnDisconnected();
    Notify(&IChatListener::OnDisconnected);
    onDisconnected();
}

void PhotonChatClient::OnSubscribed(const std::string& channelName, bool isAllowed) {
    GetChannel(channelName).OnSubscribed(isAllowed);
    Notify(&IChatListener::OnSubscribed, channelName, isAllowed);
}

void PhotonChatClient::OnUnsubscribed(const std::vector<std::string>& channelNames) {
    for (const std::string& name : channelNames) GetChannel(name).OnUnsubscribed();
    Notify(&IChatListener::OnUnsubscribed, channelNames);
}

void PhotonChatClient::OnGetMessage(const std::string& channelName, const sdk::ChatPost& post) {
    // The channel sees the message first, so an own message is already confirmed when the
    // listeners hear of it. Messages from the history take the same path.
    GetChannel(channelName).OnMessage({channelName, post.sender, post.content});
    Notify(&IChatListener::OnGetMessage, channelName, post);
}

void PhotonChatClient::OnPrivateMessage(const std::string& sender, const std::string& text,
                                        const std::string& channelName) {
    const ChatUser& user = GetChatUser(sender);
    const ChatMessage message{channelName, sender, text};
    user.onMessage(message);
    onPrivateMessage(user, message);
    Notify(&IChatListener::OnPrivateMessage, sender, text, channelName);
}

void PhotonChatClient::OnStatusUpdate(const std::string& userId, int code, const sdk::AnyValue& message) {
    ChatUser& user = GetChatUser(userId);
    // A report may still arrive after the friend was removed, and must not bring his status back.
    if (!user.isFriend) return;
    // Must be a copy, because SetStatus overwrites the status that Status refers to.
    const ChatUserStatus before = user.Status();
    user.SetStatus(code, message);
    onUserStatus(user, before);
    Notify(&IChatListener::OnStatusUpdate, userId, code, message);
}

}
