#pragma once

#include <map>
#include <string>

#include "core/messaging/binding.h"
#include "engine/disposable.h"
#include "player/shared/player_status.h"
#include "social/chat/photon_chat_client.h"

namespace quintara::social {

// The latest status of each friend and clan mate, and the chat's channels.
class IChatModel : public core::IModel {
public:
    virtual PhotonChatClient& ChatClient() = 0;
    // Offline when nothing is known.
    virtual player::FriendOnlineStatus GetOnlineStatus(const std::string& tag) const = 0;
    virtual IChatChannel& SubscribeToChannel(const std::string& name, const engine::Living& anchor,
                                             int historyLength) = 0;
    virtual void UnsubscribeFromChannel(const std::string& name, const engine::Living& anchor) = 0;
};

// The writable model, which `ChatService` keeps up to date.
class ChatModel : public IChatModel, public engine::IDisposable {
public:
    ChatModel();

    PhotonChatClient& ChatClient() override { return chatClient; }
    player::FriendOnlineStatus GetOnlineStatus(const std::string& tag) const override;
    IChatChannel& SubscribeToChannel(const std::string& name, const engine::Living& anchor,
                                     int historyLength) override {
        return chatClient.SubscribeToChannel(name, anchor, historyLength);
    }
    void UnsubscribeFromChannel(const std::string& name, const engine::Living& anchor) override {
        chatClient.UnSubscribeFromChannel(name, anchor);
    }

    void Connect(sdk::IChatListener& listener);  // unless connected already; clears the friends' statuses
    void Dispose() override { chatClient.Disconnect(); }

    void SetFriendStatus(const std::string& tag,
                         player::SharedStatus status);  // dispatches the signal even if nothing has changed
    void SetClientStatus(player::SharedStatus status);  // of the local player
    void UpdateOnlineStatus();                          // publishes the local status if the chat is connected

private:
    PhotonChatClient chatClient;
    std::map<std::string, player::FriendOnlineStatus> friendStates;
    player::SharedStatus currentStatus = player::MenuPlayerStatus::Instance();
};

}
