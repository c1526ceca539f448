#pragma once

#include <functional>
#include <vector>

#include "engine/callback_list.h"
#include "engine/signal.h"
#include "social/feed/player_feed_message.h"

namespace quintara::social {

class Feed;

// Merges a new message into those of the feed. Returns true if the feed must not add the message itself.
using FeedMessageBatcher = bool (*)(Feed& feed, const PlayerFeedMessage& message);

// The newest messages, oldest first. Each change dispatches a signal, also the changes by a batcher.
class Feed : public engine::Living {
public:
    Feed(const std::string& name, int maxMessageCount, std::vector<FeedMessageBatcher> batchers);

    const std::vector<SharedFeedMessage>& Messages() const { return messages; }

    void AddMessage(SharedFeedMessage message);  // ignores a message that equals an existing one
    void UpdateMessage(int index);               // only dispatches `MessageUpdatedSignal`
    void RemoveMessage(SharedFeedMessage message);
    void RemoveAll(const std::function<bool(const PlayerFeedMessage&)>& predicate);
    void RemoveOldestMessage();
    void Clear();

    engine::Signal<SharedFeedMessage, int> MessageAddedSignal;    // with its index
    engine::Signal<SharedFeedMessage> MessageRemovedSignal;       // not raised when the feed is cleared
    engine::Signal<SharedFeedMessage, int> MessageUpdatedSignal;  // with its index
    engine::Signal<> ClearedSignal;

private:
    const int maxMessageCount;
    const std::vector<FeedMessageBatcher> messageBatchers;
    std::vector<SharedFeedMessage> messages;
};

// Counts the messages of a feed that are newer than `LastReadTimestamp()`.
class FeedActivityObserver : public engine::Living {
public:
    using Predicate = std::function<bool(const PlayerFeedMessage&)>;

    explicit FeedActivityObserver(Feed& feed,
                                  Predicate messagePredicate = {});  // counts only matching messages; by default all

    engine::DateTime LastReadTimestamp() const { return lastReadTimestamp; }
    void SetLastReadTimestamp(engine::DateTime time);
    int UnreadMessageCount() const { return static_cast<int>(unreadMessages.size()); }
    const std::vector<SharedFeedMessage>& GetUnreadMessages() const { return unreadMessages; }

    engine::CallbackList<int> UnreadMessagesUpdatedEvent;  // with their number, when it has grown

private:
    void OnMessageAdded(const SharedFeedMessage& message, int index);
    void OnMessageRemoved(const SharedFeedMessage& message);
    void Recount();
    bool IsUnread(const PlayerFeedMessage& message) const;

    Feed& feed;
    const Predicate messagePredicate;
    engine::DateTime lastReadTimestamp;
    std::vector<SharedFeedMessage> unreadMessages;
};

}
