#pragma once

#include "social/feed/player_feed_message.h"
#include "ui/localization/localized_text.h"

namespace quintara::social {

// The sentence for a message: "You have ..." or "Maren has ...". If the message contains ids that are unknown here, it
// only says that its sender has news.
ui::SharedText GetFeedText(const PlayerFeedMessage& message);

}
