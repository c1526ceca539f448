#pragma once

#include "social/feed/player_feed_message.h"

namespace quintara::social {

// Opens the screen that shows more of what a message tells: a profile, a replay, a spell, a deck or a clan.
void ShowFeedDetails(const PlayerFeedMessage& message);

}
