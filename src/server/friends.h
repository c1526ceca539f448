#pragma once

#include "engine/secrets.h"
#include "server/call.h"

// Friendships are mutual: the table `friends` has two rows for each, one in either direction.
namespace quintara::server {

inline std::string NewFriendToken() { return engine::RandomHex(12); }
bool AreFriends(Store& store, std::string_view tag, std::string_view otherTag);
std::vector<std::string> FriendTagsOf(Store& store, std::string_view tag);  // oldest friendship first

backend::BackendFriend ToBackendFriend(const Call& call, const Account& account);  // the player as friends see him
backend::BackendFriendList FriendsOf(Call& call, const Account& account);

// Makes two players friends if their linked accounts of the social network list each other.
void AddSocialFriends(Call& call, const Account& account);

}
