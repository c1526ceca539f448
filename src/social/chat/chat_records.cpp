/*
 * Registers the message types of the chat with the shared sdk::CustomTypes, which must happen
 * before the first of them is packed or unpacked.
 */
#include "social/chat/chat_records.h"

#include "engine/world.h"
#include "sdk/rooms/custom_value.h"
#include "social/clans/clan_updates.h"
#include "social/clans/log/clan_log_message.h"
#include "social/feed/player_feed_message.h"
#include "social/feed/social_player_event_service.h"
#include "social/friends/player_status_message.h"

namespace quintara::social {

// The codes 1 to 4 are those of the rooms, in pvp/connection/photon_plugin.cpp.
void RegisterChatRecords() {
    auto& types = engine::The<sdk::CustomTypes>();
    // The code tells the receiver which type to unpack, so games that share a chat need the same
    // numbers.
    types.Register<PlayerFeedMessage>(5);
    types.Register<PlayerStatusMessage>(6);
    types.Register<ClanLogMessage>(7);
    types.Register<ClanUpdateMessage>(8);
    types.Register<SocialEventMessage>(9);
}

}
