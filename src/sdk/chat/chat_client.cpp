/*
 * Implements the chat client as a state machine over one link at a time. Connect starts a callback
 * that posts itself again for each frame; it dials, receives and pings, but only collects incoming
 * messages in the inbox. Service decodes them and calls the listener, which happens nowhere else.
 * Service also notices a link that has ended and goes through Disconnecting to Disconnected, after
 * which a new Connect is needed. The numbers in lastNumbers outlive the link, so that a new
 * subscription can resume after the last message received.
 */
#include "sdk/chat/chat_client.h"

#include <deque>
#include <map>
#include <utility>

#include "engine/log.h"
#include "engine/main_thread.h"
#include "sdk/chat/chat_messages.h"
#include "sdk/rooms/heartbeat.h"
#include "sdk/rooms/wire.h"

namespace quintara::sdk {

namespace {

using enum EChatState;

// Counted from the start of one attempt to the start of the next.
constexpr double secondsBetweenAttempts = 2;
constexpr double maxSilence = 6;  // in seconds, like that of the server; a slow link answers after more than three

class ChatClient : public IChatClient, public virtual engine::Living {
public:
    ChatClient(IChatListener& listener, Dialer dial) : listener(listener), dial(std::move(dial)) {}

    EChatState State() const override { return state; }
    bool IsRefused() const override { return isRefused; }

    void Connect(std::string version) override {
        // This is also true while Disconnecting, so a Connect right after Disconnect is ignored
        // until Service has reported the end.
        if (IsConnected()) return;
        gameVersion = std::move(version);
        state = Connecting;
        ServeNextFrame();
    }

    void Disconnect() override {
        if (!IsConnected()) return;
        // Messages still waiting are dropped with the link. The listener hears of the end in
        // Service, not here.
        link.reset();
        inbox.clear();
        state = Disconnecting;
    }

    void Service() override {
        Receive();
        while (!inbox.empty()) {
            // The message is moved out first, because the listener may call Disconnect, which
            // clears the inbox while this message is still being read.
            const engine::Bytes message = std::move(inbox.front());
            inbox.pop_front();
            Read(message);
        }
        // Checked after the inbox is emptied, since Disconnect would discard the last messages.
        // The refusal has to be read before Disconnect destroys the link.
        if (link && link->HasEnded()) {
            isRefused = link->State() == ELinkState::Refused;
            Disconnect();
        }
        if (state != Disconnecting) return;
        // The state changes before the listener is told, so that it can call Connect from within
        // OnDisconnected.
        state = Disconnected;
        listener.OnDisconnected();
    }

    void Subscribe(const std::string& channel, int messagesFromHistory) override {
        // A new channel gets an entry with 0 here. The entry matters beyond this request: posts of
        // channels without one are dropped.
        Send(chat::Subscribe{channel, messagesFromHistory, lastNumbers[channel]});
    }
    void Unsubscribe(const std::vector<std::string>& channels) override {
        // Without its entry, a channel that is subscribed again starts from 0 instead of resuming.
        for (const std::string& channel : channels) lastNumbers.erase(channel);
        Send(chat::Unsubscribe{channels});
    }
    void Publish(const std::string& channel, const AnyValue& message) override {
        Send(chat::Publish{channel, message});
    }
    void SendPrivate(const std::string& user, const std::string& text) override { Send(chat::SendPrivate{user, text}); }
    void SetStatus(int code, const AnyValue& message) override { Send(chat::SetStatus{code, message}); }
    void Watch(const std::vector<std::string>& users) override { Send(chat::Watch{users}); }
    void Unwatch(const std::vector<std::string>& users) override { Send(chat::Unwatch{users}); }

private:
    void Send(const chat::ToServer& message) {
        if (state != Ready) return;
        engine::Bytes bytes = Encode(message);
        if (bytes.size() > chat::maxChatMessageBytes) {
            return engine::Log::Error("A chat message is too large to be sent: {0} bytes", bytes.size());
        }
        link->Send(std::move(bytes));
    }

    void ServeNextFrame() {
        // The flag keeps a single chain of frame callbacks, even if the client disconnects and
        // connects again before the posted one has run.
        if (std::exchange(isServicePosted, true)) return;
        engine::The<engine::MainThread>().Post(engine::Callback<>(GetLife(), [this] {
            isServicePosted = false;
            // The chain ends here once the client is disconnecting or disconnected; Connect starts
            // it again.
            if (state != Connecting && state != Ready) return;
            ServeNextFrame();
            KeepAlive();
        }));
    }

    void KeepAlive() {
        if (!link) return Dial();
        heartbeat.CountFrame();
        // Receiving comes before the silence check, so that a message already waiting counts as a
        // sign of life. A silent link is closed but kept, because the change of state is left to
        // Service.
        Receive();
        if (heartbeat.IsPeerSilent(maxSilence)) link->Close();
        if (heartbeat.TakePing()) Send(chat::Ping{});
    }

    void Dial() {
        const double now = engine::The<engine::Clock>().SecondsSinceStart();
        // Disconnect does not reset this time. After an attempt at 10.0 seconds, a Connect at 10.5
        // stays in Connecting without a link until the clock reaches 12.0.
        if (now < nextAttemptAt) return;
        nextAttemptAt = now + secondsBetweenAttempts;
        heartbeat.Restart();
        link = dial(gameVersion);
    }

    void Receive() {
        while (link) {
            auto message = link->Receive();
            if (!message) return;
            // Any message proves that the server is alive, not only a returned ping.
            heartbeat.Hear();
            inbox.push_back(std::move(*message));
        }
    }

    void Read(const engine::Bytes& bytes) {
        chat::ToClient message;
        try {
            message = Decode<chat::ToClient>(bytes);
        } catch (const engine::DataError& error) {
            return engine::Log::Warning("A message of the chat server is dropped: {0}", error.what());
        }
        // Picks the overload of On by the type of the message, so each alternative of ToClient
        // needs one.
        std::visit([this](const auto& content) { On(content); }, message);
    }

    // Receive has already counted it for the heartbeat.
    void On(const chat::Ping&) {}

    void On(const chat::Welcome& welcome) {
        // The numbers belong to the account that read the messages, so another account starts
        // without them. This and the Ready state must precede OnConnected, where the listener may
        // subscribe: Send drops everything before Ready.
        if (std::exchange(userId, welcome.userId) != welcome.userId) lastNumbers.clear();
        state = Ready;
        listener.OnConnected();
    }

    // A refused channel may have delivered messages before. Whoever may read it again wants all of them.
    void On(const chat::Subscribed& answer) {
        const auto last = lastNumbers.find(answer.channel);
        if (!answer.isAllowed && last != lastNumbers.end()) last->second = 0;
        listener.OnSubscribed(answer.channel, answer.isAllowed);
    }
    void On(const chat::Unsubscribe& answer) { listener.OnUnsubscribed(answer.channels); }

    void On(const chat::Published& post) {
        const auto last = lastNumbers.find(post.channel);
        // A message that the server sent before it learned of the unsubscription.
        if (last == lastNumbers.end()) return;
        last->second = post.number;
        listener.OnGetMessage(post.channel, {post.sender, post.content});
    }

    void On(const chat::Private& message) {
        listener.OnPrivateMessage(message.sender, message.text, message.sender + ':' + message.receiver);
    }
    void On(const chat::Status& status) { listener.OnStatusUpdate(status.user, status.code, status.message); }

    IChatListener& listener;
    const Dialer dial;
    std::string gameVersion;
    EChatState state = Disconnected;
    std::unique_ptr<ILink> link;  // also null while a connection attempt is delayed
    bool isRefused = false;
    Heartbeat heartbeat;
    double nextAttemptAt = 0;
    bool isServicePosted = false;
    std::deque<engine::Bytes> inbox;  // received messages, kept until the next `Service`

    std::string userId;
    std::map<std::string, std::int64_t> lastNumbers;  // by channel
};

}

std::unique_ptr<IChatClient> MakeChatClient(IChatListener& listener, Dialer dial) {
    return std::make_unique<ChatClient>(listener, std::move(dial));
}

}
