#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "social/chat/chat_model.h"

namespace quintara::player {
struct User;
class Friend;
}

namespace quintara::social {

class FriendListChangedSignal : public engine::Signal<> {};  // a friend was added or removed

// Keeps the player connected to the chat while it is needed, publishes his status, and watches that of his friends and
// clan mates. A game that adds or removes a friend tells the friend's game by a private notice, which then asks the
// backend for the new list.
class ChatService : public core::IService, private sdk::IChatListener {
public:
    explicit ChatService(std::shared_ptr<ChatModel> model);

    bool RequiresChatConnection() const;
    // Whether what the player writes is sent at once, or in a moment. If not, a popup tells him that he is offline.
    bool IsReachable() const;
    void UpdateFriends(const std::vector<std::string>& excludedTags = {});  // after a change of friends or clan mates
    void Disconnect() { model->Dispose(); }

private:
    struct Notice {
        std::string targetUser, message;
    };

    void OnFirstUserUpdate(const player::User& user);
    void Update();
    bool LacksConnection() const;  // although the chat is needed and the internet reachable
    void AllowTimeToConnect();
    void Connect();
    void CheckAccount();
    void ReloadFriendLists();
    void OnFriendAdded(const std::shared_ptr<player::Friend>& added);
    void OnFriendRemoved(const std::shared_ptr<player::Friend>& removed);
    void SendNotice(const Notice& notice);

    void OnConnected() override;
    void OnPrivateMessage(const std::string& sender, const std::string& text, const std::string& channelName) override;
    void OnStatusUpdate(const std::string& userId, int code, const sdk::AnyValue& message) override;

    const std::shared_ptr<ChatModel> model;
    std::vector<Notice> queuedNotices;  // until the chat is ready
    bool isAccountInDoubt = false;      // since the server has refused it, until the next answer
    bool isReloadWanted = false;
    double nextReloadAt = 0;
    double offlineAt = 0;  // when the player is told that he is offline, unless the chat has connected by then
};

}
