#pragma once

#include <map>
#include <memory>
#include <string>

#include "social/chat/chat_model.h"

namespace quintara::player {
class Friend;
}

namespace quintara::social {

// A kind of chat channel that each player has one of, named "<prefix><tag>". The local player writes to the own one and
// reads those of all friends.
class PlayerChannels : public engine::Living {
public:
    using Listener = engine::Callback<const ChatMessage&>;

    PlayerChannels(std::string prefix, int historyLength, Listener listener)
        : prefix(std::move(prefix)),
          historyLength(historyLength),
          listener(std::move(listener)) {}

    std::string GetChannelName(const std::string& tag) const { return prefix + tag; }

    void Open();  // subscribes to the channels of the local user and his friends, and follows the friend list
    bool IsOpen() const { return sendChannel != nullptr; }
    void Read(const std::string& tag);
    void Publish(sdk::AnyValue message) { sendChannel->PublishMessage(std::move(message)); }

private:
    void OnFriendAdded(const std::shared_ptr<player::Friend>& added);
    void OnFriendRemoved(const std::shared_ptr<player::Friend>& removed);
    void OnMessage(const ChatMessage& message);

    const std::string prefix;
    const int historyLength;
    const Listener listener;
    IChatChannel* sendChannel = nullptr;
    std::map<std::string, IChatChannel*> channels;  // the channels that are read, by their players' tags
};

}
