#pragma once

#include "social/feed/player_feed_message.h"
#include "ui/localization/localized_text.h"

namespace quintara::social {

// A name that another player's game has sent, cut to the length that names may have. It stays on one line, so that no
// part of it passes for a text of the game.
ui::SharedText SentName(std::string name);

// The sentence that tells of a message: "You have ..." or "Maren has ...". A message that names what this game does not
// have only says that its sender has news.
ui::SharedText GetFeedText(const PlayerFeedMessage& message);

}
