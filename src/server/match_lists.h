#pragma once

#include <vector>

#include "server/call.h"

// Matches to watch: those of this version that have a replay. A list leaves the replays out.
namespace quintara::server {

std::vector<backend::BackendMatch> RecentMatches(Call& call);                          // the newest first
std::vector<backend::BackendMatch> PopularMatches(Call& call);                         // the most watched first
std::vector<backend::BackendMatch> FriendMatches(Call& call, const Account& account);  // of the account's friends
std::vector<backend::BackendMatch> MatchesOf(Call& call, const Account& account);

// Replays of other versions cannot be played any more. Their matches stay, because shared links may lead to them.
void DeleteOutdatedReplays(Store& store);

}
