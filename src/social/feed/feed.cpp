/*
 * Keeps a bounded, ordered list of feed messages and tells listeners about its changes. AddMessage
 * drops duplicates, offers the message to the batchers, makes room and only then inserts it.
 * FeedActivityObserver follows the four signals and keeps its own list of unread messages, so the
 * signals must match what happened to the feed.
 */
#include "social/feed/feed.h"

#include <algorithm>

namespace quintara::social {

using engine::Bind;

// Compares contents, not pointers. The result refers to `message` and must not outlive it.
static auto IsEqualTo(const PlayerFeedMessage& message) {
    return [&message](const SharedFeedMessage& other) { return *other == message; };
}

Feed::Feed(const std::string& name, int maxMessageCount, std::vector<FeedMessageBatcher> batchers)
    : MessageAddedSignal("Feed-MsgAdded-" + name),
      MessageRemovedSignal("Feed-MsgRemoved-" + name),
      MessageUpdatedSignal("Feed-MsgUpdated-" + name),
      ClearedSignal("Feed-MsgCleared-" + name),
      maxMessageCount(maxMessageCount),
      messageBatchers(std::move(batchers)) {}

void Feed::AddMessage(SharedFeedMessage message) {
    if (std::ranges::any_of(messages, IsEqualTo(*message))) return;
    for (const FeedMessageBatcher batcher : messageBatchers) {
        // Batchers run before room is made, so a merged message does not push out an old one.
        if (batcher(*this, *message)) return;
    }
    // Must come before the search below, as erasing shifts the indexes and invalidates iterators.
    if (std::ssize(messages) >= maxMessageCount) RemoveOldestMessage();
    const auto isLater = [&](const SharedFeedMessage& other) { return *other > *message; };
    // Inserts before the first later message, so equal ranks keep their order of arrival. A
    // message of time 25 among 10, 20 and 30 gets index 2.
    const auto place = std::ranges::find_if(messages, isLater);
    const auto index = static_cast<int>(place - messages.begin());
    messages.insert(place, message);
    MessageAddedSignal.Dispatch(message, index);
}

void Feed::UpdateMessage(int index) {
    if (index < 0 || index >= std::ssize(messages)) return;
    const SharedFeedMessage message = messages[index];
    MessageUpdatedSignal.Dispatch(message, index);
}

void Feed::RemoveMessage(SharedFeedMessage message) {
    const auto found = std::ranges::find_if(messages, IsEqualTo(*message));
    if (found == messages.end()) return;
    // Listeners get the instance that was stored, not the equal one passed in, since the observer
    // erases by comparing the shared handles.
    const SharedFeedMessage removed = *found;
    messages.erase(found);
    MessageRemovedSignal.Dispatch(removed);
}

void Feed::RemoveAll(const std::function<bool(const PlayerFeedMessage&)>& predicate) {
    for (auto i = messages.size(); i > 0; --i) {  // backwards and by index, since a listener may change the list
        if (i <= messages.size() && predicate(*messages[i - 1])) RemoveMessage(messages[i - 1]);
    }
}

void Feed::RemoveOldestMessage() {
    if (!messages.empty()) RemoveMessage(messages.front());
}

void Feed::Clear() {
    messages.clear();
    ClearedSignal.Dispatch();
}

FeedActivityObserver::FeedActivityObserver(Feed& feed, Predicate messagePredicate)
    : feed(feed),
      messagePredicate(std::move(messagePredicate)) {
    feed.MessageAddedSignal.AddListener(Bind<&FeedActivityObserver::OnMessageAdded>(this));
    feed.MessageRemovedSignal.AddListener(Bind<&FeedActivityObserver::OnMessageRemoved>(this));
    feed.MessageUpdatedSignal.AddListener(Bind(this, [this](const auto&...) { Recount(); }));
    // Needed because Clear dispatches no removals.
    feed.ClearedSignal.AddListener(Bind(this, [this] { unreadMessages.clear(); }));
}

void FeedActivityObserver::SetLastReadTimestamp(engine::DateTime time) {
    lastReadTimestamp = time;
    Recount();
}

bool FeedActivityObserver::IsUnread(const PlayerFeedMessage& message) const {
    // A message from exactly the last read time counts as read.
    return message.timestamp > lastReadTimestamp && (!messagePredicate || messagePredicate(message));
}

void FeedActivityObserver::OnMessageAdded(const SharedFeedMessage& message, int) {
    if (!IsUnread(*message)) return;
    unreadMessages.push_back(message);
    UnreadMessagesUpdatedEvent(UnreadMessageCount());
}

void FeedActivityObserver::OnMessageRemoved(const SharedFeedMessage& message) { std::erase(unreadMessages, message); }

void FeedActivityObserver::Recount() {
    const int previousCount = UnreadMessageCount();
    unreadMessages.clear();
    std::ranges::copy_if(feed.Messages(), std::back_inserter(unreadMessages),
                         [this](const auto& message) { return IsUnread(*message); });
    // Silent when the number falls or stays the same, for example after the read time has moved
    // forward.
    if (UnreadMessageCount() > previousCount) UnreadMessagesUpdatedEvent(UnreadMessageCount());
}

}
