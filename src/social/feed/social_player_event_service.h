#pragma once

#include "player/match_data.h"
#include "social/chat/player_channels.h"

namespace quintara::social {

enum class ESocialEventType { Match = 0 };

// What a player's game tells those of all friends. It travels in the chat as custom type 9.
struct SocialEventMessage {
    static void Transfer(engine::ByteWriter& bytes, const SocialEventMessage& message) {
        bytes(ESocialEventType::Match, message.match);
    }
    static void Transfer(engine::ByteReader& bytes, SocialEventMessage& message);  // throws for other events

    player::MatchData match;  // that the player has finished
};

// Sends the player's matches to friends, whose games offer them to watch, and receives theirs.
class SocialPlayerEventService : public core::IService {
public:
    SocialPlayerEventService();

    void SendEvent(const std::shared_ptr<player::MatchData>& match);

private:
    void OnEventReceived(const ChatMessage& message);

    PlayerChannels channels;
};

}
