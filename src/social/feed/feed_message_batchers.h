#pragma once

#include "social/feed/feed.h"

// Batchers keep the feed short when a player does many small things in a row. Each handles one kind of message.
namespace quintara::social {

// These merge messages of one player that are a few minutes to an hour apart.
bool SpellUnlockFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);  // only of the same hero
bool EmoteUnlockFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);
bool HeroRankFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);  // only of the same hero
bool HighLevelOpponentFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);
bool ReplayFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);

// These merge messages of several players: the matches between them, and their results of the same season.
bool MatchFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);
bool SeasonResultFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message);

// Both players of a duel report it. Must be called before the local player's report is added: it replaces that of his
// opponent, who may have seen another end if the connection broke.
void RemoveOpponentsReport(Feed& feed, const PlayerFeedMessage& own);

}
