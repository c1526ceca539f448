#pragma once

#include "player/match_data.h"
#include "social/chat/player_channels.h"

namespace quintara::social {

enum class ESocialEventType { Match = 0 };

// An event that a player's game sends to all friends' games. It is sent through the chat as custom type 9.
struct SocialEventMessage {
    static void Transfer(engine::ByteWriter& bytes, const SocialEventMessage& message) {
        bytes(ESocialEventType::Match, message.match);
    }
    static void Transfer(engine::ByteReader& bytes,
                         SocialEventMessage& message);  // throws for an unknown type of event

    player::MatchData match;  // the match that the player has just finished
};

// Sends the player's finished matches to his friends, whose games offer to watch them, and receives those of his
// friends.
class SocialPlayerEventService : public core::IService {
public:
    SocialPlayerEventService();

    void SendEvent(const std::shared_ptr<player::MatchData>& match);

private:
    void OnEventReceived(const ChatMessage& message);

    PlayerChannels channels;
};

}
