/*
 * Publishes feed messages on a chat channel, using the subscribed channel's pointer as the
 * connection state as well. Connect does nothing while connected, even with another name, so
 * changing the channel takes a Disconnect first.
 */
#include "social/feed/player_feed_chat_handler.h"

#include "core/messaging/global_context.h"
#include "engine/world.h"
#include "sdk/rooms/custom_value.h"

namespace quintara::social {

static auto FeedChat() { return core::GlobalContext::GetModel<IChatModel>(); }

void PlayerFeedChatHandler::Connect(const std::string& channelName) {
    if (!IsConnected()) sendChannel = &FeedChat()->SubscribeToChannel(channelName, *this, 0);
}

void PlayerFeedChatHandler::Disconnect() {
    if (!IsConnected()) return;
    FeedChat()->UnsubscribeFromChannel(sendChannel->Name(), *this);
    sendChannel = nullptr;
}

void PlayerFeedChatHandler::SendMessage(const PlayerFeedMessage& message) {
    if (IsConnected()) sendChannel->PublishMessage(engine::The<sdk::CustomTypes>().Pack(message));
}

}
