/*
 * Declares sharing within the game, where a replay is passed as its whole match data instead of as
 * an id and version.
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

class SocialFeedService : public core::IService {
public:
    virtual void ShareReplay(const player::MatchData& match) = 0;
    virtual void ShareSpellDeck(const meta::SharedSpellDeck& deck) = 0;  // in the player's feed
};

}
