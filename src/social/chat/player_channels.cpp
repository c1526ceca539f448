/*
 * Keeps one subscription per followed player and passes on what each channel's owner wrote. Open
 * hooks into the friend list and runs the present friends through the same handler as later
 * additions, so both end in Read. It also subscribes to the local player's own channel and keeps
 * the pointer that Publish writes through, so Open must come before Publish.
 */
#include "social/chat/player_channels.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"

namespace quintara::social {

using core::GlobalContext::GetModel;
using engine::Bind;

void PlayerChannels::Open() {
    player::User& user = player::LocalUser();
    user.friends.SubscribeOnAdd(Bind<&PlayerChannels::OnFriendAdded>(this));
    user.friends.SubscribeOnRemove(Bind<&PlayerChannels::OnFriendRemoved>(this));
    for (const auto& friendOfUser : user.friends.Value()) OnFriendAdded(friendOfUser);
    sendChannel = &GetModel<IChatModel>()->SubscribeToChannel(GetChannelName(user.playerTag), *this, historyLength);
}

void PlayerChannels::OnFriendAdded(const std::shared_ptr<player::Friend>& added) { Read(added->Tag()); }

void PlayerChannels::Read(const std::string& tag) {
    // A second handler on the same channel would deliver each message twice.
    if (channels.contains(tag)) return;
    IChatChannel& channel = GetModel<IChatModel>()->SubscribeToChannel(GetChannelName(tag), *this, historyLength);
    channel.onMessage.Add(Bind<&PlayerChannels::OnMessage>(this));
    channels.emplace(tag, &channel);
    core::Logger<PlayerChannels>().LogDebug("Subscribed to channel: {0}", channel.Name());
}

void PlayerChannels::OnFriendRemoved(const std::shared_ptr<player::Friend>& removed) {
    const auto found = channels.find(removed->Tag());
    if (found == channels.end()) return;
    // The channel object outlives the unsubscription, so a handler left on it would be doubled if
    // the same player is added again.
    found->second->onMessage.Remove(Bind<&PlayerChannels::OnMessage>(this));
    channels.erase(found);
    GetModel<IChatModel>()->UnsubscribeFromChannel(GetChannelName(removed->Tag()), *this);
    core::Logger<PlayerChannels>().LogDebug("Unsubscribed from channel: {0}", GetChannelName(removed->Tag()));
}

// Each channel belongs to one player: messages of other senders are dropped.
void PlayerChannels::OnMessage(const ChatMessage& message) {
    // With the prefix "x_", a message from "B" in "x_A" compares "x_A" with "x_B" and goes no
    // further.
    if (message.channelName == GetChannelName(message.sender)) listener(message);
}

}
