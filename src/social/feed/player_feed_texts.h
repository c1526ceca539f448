#pragma once

#include "social/feed/player_feed_message.h"
#include "ui/localization/localized_text.h"

namespace quintara::social {

// The name of a player as another player's game has sent it. It is cut to the maximal length of names, and line breaks
// are removed, so that no part of it looks like a text of the game.
ui::SharedText SentName(std::string name);

// The sentence for a message: "You have ..." or "Maren has ...". If the message contains ids that are unknown here, it
// only says that its sender has news.
ui::SharedText GetFeedText(const PlayerFeedMessage& message);

}
