#pragma once

#include "social/feed/feed.h"

// How the feed stays short when a player does many small things in a row. Each looks at messages of one kind.
namespace quintara::social {

// These merge what one player has done within a few minutes, or an hour.
bool SpellUnlockFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);  // of one hero
bool EmoteUnlockFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);
bool HeroRankFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);  // of one hero
bool HighLevelOpponentFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);
bool ReplayFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);

// These merge what several players report: the matches between them, and their results of one season.
bool MatchFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);
bool SeasonResultFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);

}
