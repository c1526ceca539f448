#pragma once

#include <vector>

#include "server/call.h"

// Lists of matches that can be watched: those of the current version that have a replay. The lists don't contain the
// replays themselves.
namespace quintara::server {

std::vector<backend::BackendMatch> RecentMatches(Call& call);                          // newest first
std::vector<backend::BackendMatch> PopularMatches(Call& call);                         // most watched first
std::vector<backend::BackendMatch> FriendMatches(Call& call, const Account& account);  // of the account's friends
std::vector<backend::BackendMatch> MatchesOf(Call& call, const Account& account);

}
