/*
 * Declares the service through which a match replay or a spell deck is shared in the chat of the
 * player's clan.
 */
#pragma once

#include "core/messaging/binding.h"

namespace quintara::meta {
struct SharedSpellDeck;
}
namespace quintara::player {
class MatchData;
}

namespace quintara::social {

class ClanChatService : public core::IService {
public:
    // They do nothing without a clan.
    virtual void ShareReplay(const player::MatchData& match) = 0;
    virtual void ShareSpellDeck(const meta::SharedSpellDeck& deck) = 0;
};

}
