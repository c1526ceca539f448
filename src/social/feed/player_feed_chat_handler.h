#pragma once

#include <string>

#include "social/chat/chat_model.h"
#include "social/feed/player_feed_message.h"

namespace quintara::social {

class Feed;

// A chat channel on which the messages of a feed are published.
class PlayerFeedChatHandler : public engine::Living {
public:
    explicit PlayerFeedChatHandler(const Feed& feed) : feed(feed) {}

    bool IsConnected() const { return sendChannel != nullptr; }
    void Connect(const std::string& channelName);
    void Disconnect();
    void SendMessage(const PlayerFeedMessage& message);  // does nothing without a channel

    const Feed& feed;

private:
    IChatChannel* sendChannel = nullptr;
};

}
